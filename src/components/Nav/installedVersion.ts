import { ref } from 'vue'
import { installedVersion } from '@/app/phone'
import { versionNumber } from '@/store/app'

/** The version of the phone application as a number; undefined in a browser. */
export function useInstalledVersion() {
  const version = ref<number>()
  installedVersion().then(text => (version.value = text ? versionNumber(text) : undefined), () => undefined)
  return version
}
