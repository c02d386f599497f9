import { useRemoval } from '@/composables/useRemoval'
import type { SaveOptions } from '@/composables/useSave'

/** An ad's removal, asked and told in the same words wherever it is offered. */
export const useAdRemoval = (next: SaveOptions['next']) => useRemoval({
  question: 'obriiOglas',
  success: 'Uspješno ste obrisali oglas',
  failure: 'UDošlo je do greške. Pokušajte ponovno obrisati oglas',
  next,
})
