import { ref } from 'vue'
import { useList } from './useList'
import { useSearch } from './useSearch'
import type { Position } from '@/components/Clubs/GeoLocation.vue'
import { Club } from '@/models/Club'

/** Searches active clubs by name. Lists the nearest first once `position` is known. */
export function useClubSearch() {
  const { text, term } = useSearch()
  const position = ref<Position>({})

  const clubs = useList(() => {
    const { latitude, longitude } = position.value
    const query = Club.where('is_active', true).where('name', term.value).limit(100)
    return latitude && longitude ? query.params({ latitude, longitude }).orderBy('distance') : query
  })

  return { text, position, clubs }
}
