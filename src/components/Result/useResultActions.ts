import { failureStatus, isRefusal } from '@/app/http'
import { confirmAction } from '@/composables/confirmAction'
import { showError } from '@/composables/showError'
import { useChanges } from '@/composables/useChanges'
import type { SaveOptions } from '@/composables/useSave'
import { MatchResult } from '@/models/MatchResult'
import { useAuthStore } from '@/store/auth'

type Action = 'confirm' | 'dispute' | 'delete'

/** The current state of a result: `verified` as stored, or "gone" if it was deleted. */
const stateOf = (id: number) => MatchResult.find(id).then(({ verified }) => verified, error => {
  if (failureStatus(error) !== 404) throw error
  return 'gone'
})

export const isGone = (id: number) => stateOf(id).then(state => state === 'gone', () => false)

const requests: Record<Action, (result: MatchResult) => Promise<unknown>> = {
  // A refusal is fine if another user has already confirmed the result.
  confirm: result => result.action('verify').catch(async error => {
    if (!isRefusal(error) || await stateOf(result.id) !== 1) throw error
  }),
  dispute: result => result.action('dispute'),
  delete: result => result.delete(),
}

const done: Record<Action, string> = {
  confirm: 'Uspješno ste potvrdili rezultat',
  dispute: 'Uspješno ste osporili rezultat',
  delete: 'Uspješno ste obrisali rezultat',
}

const questions: Partial<Record<Action, { title: string; subtitle: string }>> = {
  dispute: { title: 'eliteOsporitiRezultat', subtitle: 'Osporavanjem rezultat neće biti spremljen i vaši bodovi ostaju nepromijenjeni' },
  delete: { title: 'potvrdomEteObrisatiRezultat', subtitle: 'jesteLiSigurni' },
}

/** Confirms, disputes or deletes a result. Asks before the last two. `next` works as in `useSave`. */
export function useResultActions() {
  // Reloads the user: confirming or deleting a result changes the players' ratings.
  const { busy, running, change } = useChanges({ reload: () => useAuthStore().refreshUser().catch(() => undefined) })

  async function act(action: Action, id: number, next?: SaveOptions['next']) {
    const question = questions[action]
    if (busy.value || (question && !(await confirmAction(question)))) return false
    return change(action, () => requests[action](new MatchResult({ id })), {
      done: done[action],
      failed: showError,
      next,
      state: () => stateOf(id),
    })
  }

  return { act, running }
}
