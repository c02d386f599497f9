import { ref } from 'vue'
import { failureStatus, isRefusal } from '@/app/http'
import { confirmAction } from '@/composables/confirmAction'
import { sayWhy } from '@/composables/sayWhy'
import { toast } from '@/composables/toast'
import { useSave } from '@/composables/useSave'
import { MatchResult } from '@/models/MatchResult'
import { useAuthStore } from '@/store/auth'

type Action = 'confirm' | 'dispute' | 'delete'

const works: Record<Action, (result: MatchResult) => Promise<MatchResult | undefined>> = {
  confirm: async result => (await result.action('verify')).data[0],
  dispute: async result => (await result.action('dispute')).data[0],
  async delete(result) {
    await result.delete()
    return result
  },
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

/** An answer may get lost after the work was done: then the result is confirmed, or gone. */
async function findDone(action: Action, id: number) {
  try {
    const found = await MatchResult.find(id)
    return action === 'confirm' && found.verified ? found : undefined
  } catch (error) {
    return action !== 'confirm' && failureStatus(error) === 404 ? new MatchResult({ id }) : undefined
  }
}

async function carryOut(action: Action, id: number) {
  const result = new MatchResult({ id })
  try {
    return await works[action](result) ?? result
  } catch (error) {
    const found = isRefusal(error) ? undefined : await findDone(action, id)
    if (!found) throw error
    return found
  }
}

/** Confirms, disputes and deletes a result, the last two after a question. Answers the result once it is done. */
export function useResultActions() {
  const { busy, save } = useSave()
  const running = ref<Action>()

  async function act(action: Action, id: number) {
    const question = questions[action]
    if (busy.value || (question && !(await confirmAction(question)))) return
    let result: MatchResult | undefined
    running.value = action
    await save(async () => (result = await carryOut(action, id)), sayWhy)
    running.value = undefined
    if (!result) return
    toast.success(done[action])
    // A confirmed result moves the ratings of its players, and one that is gone gives them back.
    useAuthStore().refreshUser().catch(() => undefined)
    return result
  }

  return { act, running }
}
