import { confirmAction } from '@/composables/confirmAction'
import { toast } from '@/composables/toast'
import type { RecordState } from '@/composables/useRecord'
import { useSave } from '@/composables/useSave'
import type { PlayingCourt } from '@/models/PlayingCourt'
import { WorkingHours } from '@/models/WorkingHours'
import { ruleTimes } from '@/rules/priceRule'

const tryAgain = 'Došlo je do greške, pokušajte ponovno'

/** Takes price rules off a court, and copies another's. */
export function usePriceRules(court: Pick<RecordState<PlayingCourt>, 'record' | 'failed' | 'reload'>) {
  const { busy, save } = useSave()

  async function remove({ id, cron }: WorkingHours) {
    if (!await confirmAction({ title: 'potvrdomEteObrisatiUnos', subtitle: `${ruleTimes(cron)} h` })) return
    if (!await save(() => new WorkingHours({ id }).for(court.record!).delete(), tryAgain)) return
    toast.success('Uspješno ste obrisali unos')
    await court.reload()
  }

  /** The other court's rules take the places of this one's; further ones stay. Answers whether it was done. */
  async function copy(other: PlayingCourt) {
    const copied = other.prices()
    const done = await save(async () => {
      // Another window may have added a price since.
      await court.reload()
      if (court.failed) throw new Error('The court was not read')
      await court.record!.replacePrices([...copied, ...court.record!.prices().slice(copied.length)])
    }, tryAgain)
    if (!done) return false
    toast.success('Uspješno ste unijeli cijene')
    await court.reload()
    return true
  }

  return { busy, remove, copy }
}
