import { confirmAction } from './confirmAction'
import { showError } from './showError'
import { useSave, type SaveOptions } from './useSave'

interface Words {
  /** The question, as a message key; what is deleted stands below it by its title. */
  question: string
  /** What else it does, as a message key, in place of the title. */
  consequence?: string
  success: string
  failure: NonNullable<SaveOptions['failed']>
  /** What follows, as in `useSave`. */
  next?: SaveOptions['next']
}

/** Deletes a record after a question and says how it went; answers whether the record is gone. */
export function useRemoval({ question, consequence, success, failure, next }: Words) {
  const { busy, save } = useSave()

  /** `ask` finds out what else it does, as a text, where only the back end knows; `state` is that of `useSave`. */
  async function remove(
    record: { title?: string; delete: () => Promise<void> },
    { ask, state }: { ask?: () => Promise<string | undefined>; state?: SaveOptions['state'] } = {},
  ) {
    let found: string | undefined
    if (ask && !await save(async () => void (found = await ask()), { failed: showError })) return false
    if (!await confirmAction({ title: question, subtitle: found ?? consequence ?? record.title })) return false
    return save(() => record.delete(), { done: success, failed: failure, next, state })
  }

  return { busy, remove }
}
