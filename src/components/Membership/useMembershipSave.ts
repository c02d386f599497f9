import type { MembershipDraft } from './newMembership'
import { reasonOf } from '@/app/http'
import { toast } from '@/composables/toast'
import { useSave } from '@/composables/useSave'
import { Club } from '@/models/Club'
import { MembershipType } from '@/models/MembershipType'
import { router } from '@/router'
import { localePath } from '@/router/locale'
import { useClubStore } from '@/store/club'

/** Stores a kind of membership and goes back to the list. `stored` is called before the page is left. */
export function useMembershipSave(stored: () => void) {
  const club = useClubStore()
  const { busy, save } = useSave()

  const store = (type: MembershipDraft) => save(async () => {
    await new MembershipType(type).for(new Club({ id: club.id })).save()
    stored()
    toast.success('Uspješno ste spremili izmjene')
    club.init_club({ force: true })
    await router.push(localePath('/admin/membership'))
  }, error => toast.danger(reasonOf(error, 'Došlo je do greške. Pokušajte ponovno.')))

  return { busy, store }
}
