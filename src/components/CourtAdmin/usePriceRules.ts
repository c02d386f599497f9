import { confirmAction } from '@/composables/confirmAction'
import { toast } from '@/composables/toast'
import type { RecordState } from '@/composables/useRecord'
import { useSave } from '@/composables/useSave'
import type { PlayingCourt } from '@/models/PlayingCourt'
import { WorkingHours } from '@/models/WorkingHours'
import { ruleTimes } from '@/rules/priceRule'

const tryAgain = 'Došlo je do greške, pokušajte ponovno'

/** Takes price rules off a court, and copies another's. */
export function usePriceRules(court: Pick<RecordState<PlayingCourt>, 'record' | 'reload'>) {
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
    const rules = [...copied, ...court.record!.prices().slice(copied.length)]
    if (!await save(() => court.record!.replacePrices(rules), tryAgain)) return false
    toast.success('Uspješno ste unijeli cijene')
    await court.reload()
    return true
  }

  return { busy, remove, copy }
}
