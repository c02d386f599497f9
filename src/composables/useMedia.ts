import { onScopeDispose, readonly, ref } from 'vue'

/** Whether a media query matches. For differences that CSS alone can't make. */
export function useMedia(query: string) {
  const media = matchMedia(query)
  const matches = ref(media.matches)
  const update = () => (matches.value = media.matches)
  media.addEventListener('change', update)
  onScopeDispose(() => media.removeEventListener('change', update))
  return readonly(matches)
}
