import type { RecordState } from '@/composables/useRecord'
import { useRemoval } from '@/composables/useRemoval'
import { useSave } from '@/composables/useSave'
import { PlayingCourt } from '@/models/PlayingCourt'
import { WorkingHours } from '@/models/WorkingHours'
import { ruleTimes } from '@/rules/priceRule'

const done = 'Uspješno ste unijeli cijene'
const failed = 'Došlo je do greške, pokušajte ponovno'

/** Adds and removes price rules of a court, and copies those of another court. */
export function usePriceRules(court: Pick<RecordState<PlayingCourt>, 'record' | 'reload'>) {
  const { busy, save } = useSave()
  const removal = useRemoval({ question: 'potvrdomEteObrisatiUnos', success: 'Uspješno ste obrisali unos', failure: failed, next: court.reload })
  /** Loads the court again, since another window may have added a price. */
  const loadCourt = () => PlayingCourt.find(court.record!.id)

  const add = ({ cron, price }: Pick<WorkingHours, 'cron' | 'price'>, store: () => Promise<unknown>) => save(store, {
    done,
    failed,
    state: async () => (await loadCourt()).prices().filter(rule => rule.cron === cron && rule.price === price).length,
    next: court.reload,
  })

  const remove = ({ id, cron }: WorkingHours) =>
    removal.remove({ title: `${ruleTimes(cron)} h`, delete: () => new WorkingHours({ id }).for(court.record!).delete() })

  /**
   * Replaces the rules of this court with those of the other one. If this court has more rules, the remaining ones
   * stay. Returns whether it succeeded.
   */
  const copy = (other: PlayingCourt) => save(async () => {
    const copied = other.prices()
    const own = await loadCourt()
    await own.replacePrices([...copied, ...own.prices().slice(copied.length)])
  }, { done, failed, next: court.reload })

  return { busy, add, remove, copy }
}
