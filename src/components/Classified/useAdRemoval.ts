import { useRemoval } from '@/composables/useRemoval'

/** An ad's removal, asked and told in the same words wherever it is offered. */
export const useAdRemoval = () => useRemoval({
  question: 'obriiOglas',
  success: 'Uspješno ste obrisali oglas',
  failure: 'UDošlo je do greške. Pokušajte ponovno obrisati oglas',
})
