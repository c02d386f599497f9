/*
 * Checks the two members before any request: if one is missing or both are the same, a message
 * appears and nothing is saved. The photo is read at the moment of saving, so it can change until
 * then.
 */
import { ref } from 'vue'
import { failureStatus } from '@/app/http'
import { toast } from '@/composables/toast'
import { useSave, type SaveOptions } from '@/composables/useSave'
import { Team } from '@/models/Team'

/** Creates a pair of two members, the captain first, with an optional photo. */
export function useNewPair() {
  const photo = ref<string | null>(null)
  const { busy, save } = useSave()

  function savePair(captain: { id: number } | undefined, partner: { id: number } | undefined, next: SaveOptions['next']) {
    if (!captain || !partner) return toast.info('Popunite tim s igračama')
    if (captain.id === partner.id) return toast.info('istiIgraNeMoeBitiObaLanaPara')
    const pair = new Team({
      number_of_players: 2, display_name: '', new_image: null, image: photo.value, players: [captain, partner], primary_contact_id: null,
    })
    return save(() => pair.save(), {
      done: 'Uspješno ste se spremili par',
      // A 422 is reported as a pair that exists already, any other failure with the general
      // message.
      failed: error => toast.danger(failureStatus(error) === 422 ? 'tajParVePostoji' : 'Došlo je do greške. Pokušajte ponovno.'),
      next,
    })
  }

  return { photo, busy, savePair }
}
