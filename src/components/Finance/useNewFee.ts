import { toast } from '@/composables/toast'
import { useRecordOnce } from '@/composables/useRecordOnce'
import { Club } from '@/models/Club'
import { FeePayment, type FeeBody } from '@/models/FeePayment'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'

/** Records a fee of the current club. */
export function useNewFee(done: () => unknown) {
  const auth = useAuthStore()
  const club = useClubStore()
  const { record, ...state } = useRecordOnce(() => {
    toast.success('Uspješno ste spremili uplatu')
    done()
  })

  const latest = () => new Club({ id: club.id }).payments().where('receiver', auth.user ? auth.user.id : 0).orderBy('-created_at', '-id').limit(1).all()

  return { ...state, record: (fee: FeeBody) => record(() => new FeePayment(fee).for(new Club({ id: club.id })).save(), latest) }
}
