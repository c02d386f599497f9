import { computed, ref } from 'vue'
import { isRefusal } from '@/app/http'
import { toast } from '@/composables/toast'
import { useSave } from '@/composables/useSave'
import { Club } from '@/models/Club'
import { FeePayment, type FeeBody } from '@/models/FeePayment'
import { useClubStore } from '@/store/club'
import { useAuthStore } from '@/store/auth'

/**
 * Records a fee, and only once: when no answer comes, the fees already recorded tell whether this one is
 * among them. While even they can't be had, `isOpen` holds and `check` asks again.
 */
export function useNewFee(done: () => void) {
  const auth = useAuthStore()
  const club = useClubStore()
  const { busy, save } = useSave()
  /** The newest fee before the one whose answer is missing; 0: there was none. */
  const before = ref<number>()

  async function newest() {
    const mine = new Club({ id: club.id }).payments().where('receiver', auth.user ? auth.user.id : 0)
    const [fee] = await mine.orderBy('-created_at', '-id').limit(1).all()
    return fee?.id ?? 0
  }

  function finish() {
    before.value = undefined
    toast.success('Uspješno ste spremili uplatu')
    done()
  }

  async function look() {
    const found = await newest().catch(() => undefined)
    if (found === undefined) return
    if (found !== before.value) return finish()
    before.value = undefined
    throw new Error('The fee was not recorded')
  }

  const record = (fee: FeeBody) => save(async () => {
    const known = await newest()
    try {
      await new FeePayment(fee).for(new Club({ id: club.id })).save()
    } catch (error) {
      if (isRefusal(error)) throw error
      before.value = known
      return look()
    }
    finish()
  })

  return { busy, record, isOpen: computed(() => before.value !== undefined), check: () => save(look) }
}
