import { onScopeDispose, readonly, ref } from 'vue'

/** Whether a media query holds, for what a style can't do. */
export function useMedia(query: string) {
  const media = matchMedia(query)
  const holds = ref(media.matches)
  const follow = () => (holds.value = media.matches)
  media.addEventListener('change', follow)
  onScopeDispose(() => media.removeEventListener('change', follow))
  return readonly(holds)
}
