import { showError } from '@/composables/showError'
import { useDraft } from '@/composables/useDraft'
import type { SaveOptions } from '@/composables/useSave'
import { Club } from '@/models/Club'
import { FeePayment, type FeeBody } from '@/models/FeePayment'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'

/** The form data of a new fee in the current club. `record` saves it for the given players. */
export function useNewFee(next: SaveOptions['next']) {
  const auth = useAuthStore()
  const club = useClubStore()
  const { draft: fee, save, ...state } = useDraft<Omit<Required<FeeBody>, 'id' | 'playerList'>>({ price: null, type: null, reminder: 0 })

  const record = (playerList: FeeBody['playerList']) => save({
    done: 'Uspješno ste spremili uplatu',
    failed: showError,
    next,
    /** The id of the newest fee that the current user has recorded for the first player. */
    async state() {
      const fees = new Club({ id: club.id }).payments().where('receiver', auth.user ? auth.user.id : 0).where('user', playerList[0]?.id ?? null)
      const [newest] = await fees.orderBy('-created_at', '-id').limit(1).all()
      return newest?.id
    },
  }, body => new FeePayment({ ...body, playerList }).for(new Club({ id: club.id })).save())

  return { fee, record, ...state }
}
