import { useRemoval } from '@/composables/useRemoval'
import type { SaveOptions } from '@/composables/useSave'

/** Deletes an ad after a confirmation. */
export const useAdRemoval = (next: SaveOptions['next']) => useRemoval({
  question: 'obriiOglas',
  success: 'Uspješno ste obrisali oglas',
  failure: 'UDošlo je do greške. Pokušajte ponovno obrisati oglas',
  next,
})
