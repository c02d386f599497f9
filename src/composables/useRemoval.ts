import { confirmAction } from './confirmAction'
import { showError } from './showError'
import { useSave, type SaveOptions } from './useSave'

/** Texts are message keys. */
interface Texts {
  /** The title of the confirmation dialog. The record's title is shown below it. */
  question: string
  /** Shown instead of the record's title: what else is deleted, or who is affected. */
  consequence?: string
  success: string
  failure: NonNullable<SaveOptions['failed']>
  /** Follows after the deletion, as in `useSave`. */
  next?: SaveOptions['next']
}

/** Deletes a record after a confirmation and shows the result. `remove` returns whether the record was deleted. */
export function useRemoval({ question, consequence, success, failure, next }: Texts) {
  const { busy, save } = useSave()

  /** `ask` loads the consequence from the back end, as a translated text. `state` is that of `useSave`. */
  async function remove(
    record: { title?: string; delete: () => Promise<void> },
    { ask, state }: { ask?: () => Promise<string | undefined>; state?: SaveOptions['state'] } = {},
  ) {
    let subtitle = consequence ?? record.title
    if (ask) {
      const hasLoaded = await save(async () => {
        subtitle = await ask() ?? subtitle
      }, { failed: showError })
      if (!hasLoaded) return false
    }
    if (!await confirmAction({ title: question, subtitle })) return false
    return save(() => record.delete(), { done: success, failed: failure, next, state })
  }

  return { busy, remove }
}
