/*
 * Builds what the caller's `save` needs to store a membership type under the current club, and
 * passes its result back.
 */
import type { MembershipDraft } from './newMembership'
import { showError } from '@/composables/showError'
import type { SaveOptions } from '@/composables/useSave'
import { Club } from '@/models/Club'
import { MembershipType } from '@/models/MembershipType'
import { useClubStore } from '@/store/club'

type Save = (options: SaveOptions, store: (type: MembershipDraft) => Promise<unknown>) => Promise<boolean>

/** Saves a membership type and returns to the list. */
export function useMembershipSave(save: Save) {
  const club = useClubStore()
  // Built at each call, so a save uses the club id of that moment.
  const owner = () => new Club({ id: club.id })

  return (type: MembershipDraft) => save({
    done: 'Uspješno ste spremili izmjene',
    failed: showError,
    state: type.id ? undefined : async () => (await owner().membershipTypes().all()).filter(({ name }) => name === type.name).length,
    next: async () => {
      // The forced reload is awaited before the path is returned, so the list isn't opened ahead
      // of it.
      await club.init_club({ force: true })
      return '/admin/membership'
    },
  }, draft => new MembershipType(draft).for(owner()).save())
}
