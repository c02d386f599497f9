import { ref } from 'vue'
import { confirmAction } from '@/composables/confirmAction'
import { toast } from '@/composables/toast'
import { useSave } from '@/composables/useSave'
import { MatchResult } from '@/models/MatchResult'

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

/** Confirms, disputes and deletes a result, the last two after a question. Answers the result once it is done. */
export function useResultActions() {
  const { busy, save } = useSave()
  const running = ref<Action>()

  async function act(action: Action, id: number) {
    const question = questions[action]
    if (busy.value || (question && !(await confirmAction(question)))) return
    const result = new MatchResult({ id })
    let answer: MatchResult | undefined
    running.value = action
    const saved = await save(async () => (answer = await works[action](result)), 'Došlo je do greške, pokušajte ponovno')
    running.value = undefined
    if (!saved) return
    toast.success(done[action])
    return answer ?? result
  }

  return { act, running }
}
