import type { RecordState } from '@/composables/useRecord'
import { useRemoval } from '@/composables/useRemoval'
import { useSave } from '@/composables/useSave'
import { PlayingCourt } from '@/models/PlayingCourt'
import { WorkingHours } from '@/models/WorkingHours'
import { ruleTimes } from '@/rules/priceRule'

const done = 'Uspješno ste unijeli cijene'
const failed = 'Došlo je do greške, pokušajte ponovno'

/** Adds price rules to a court, takes them off, and copies another's. */
export function usePriceRules(court: Pick<RecordState<PlayingCourt>, 'record' | 'reload'>) {
  const { busy, save } = useSave()
  const removal = useRemoval({ question: 'potvrdomEteObrisatiUnos', success: 'Uspješno ste obrisali unos', failure: failed, next: court.reload })
  /** As it stands now: another window may have added a price. */
  const current = () => PlayingCourt.find(court.record!.id)

  const add = ({ cron, price }: Pick<WorkingHours, 'cron' | 'price'>, store: () => Promise<unknown>) => save(store, {
    done,
    failed,
    state: async () => (await current()).prices().filter(rule => rule.cron === cron && rule.price === price).length,
    next: court.reload,
  })

  const remove = ({ id, cron }: WorkingHours) =>
    removal.remove({ title: `${ruleTimes(cron)} h`, delete: () => new WorkingHours({ id }).for(court.record!).delete() })

  /** The other court's rules take the places of this one's; further ones stay. Answers whether it was done. */
  const copy = (other: PlayingCourt) => save(async () => {
    const copied = other.prices()
    const mine = await current()
    await mine.replacePrices([...copied, ...mine.prices().slice(copied.length)])
  }, { done, failed, next: court.reload })

  return { busy, add, remove, copy }
}
