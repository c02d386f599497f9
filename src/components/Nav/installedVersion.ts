import { ref } from 'vue'
import { installedVersion } from '@/app/phone'
import { versionNumber } from '@/store/app'

/** The phone build's version as a number; stays undefined on the web. */
export function useInstalledVersion() {
  const version = ref<number>()
  installedVersion().then(text => (version.value = text ? versionNumber(text) : undefined), () => undefined)
  return version
}
