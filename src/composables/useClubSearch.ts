import { ref, type Ref } from 'vue'
import { useList } from './useList'
import { useSearch } from './useSearch'
import type { Position } from '@/components/Clubs/GeoLocation.vue'
import { Club } from '@/models/Club'

/**
 * Searches active clubs by name. Lists the nearest first once `position` is known. With a `storedText`, the back button
 * restores the search.
 */
export function useClubSearch(storedText?: Ref<string>) {
  const { text, term } = useSearch(storedText)
  const position = ref<Position>({})

  const clubs = useList(() => {
    const { latitude, longitude } = position.value
    const query = Club.where('is_active', true).where('name', term.value).limit(100)
    return latitude && longitude ? query.params({ latitude, longitude }).orderBy('distance') : query
  })

  return { text, position, clubs }
}
