import { reasonOf } from '@/app/http'
import { confirmAction } from '@/composables/confirmAction'
import { toast } from '@/composables/toast'
import { useSave } from '@/composables/useSave'
import type { PlayingCourt } from '@/models/PlayingCourt'
import { router } from '@/router'
import { localePath } from '@/router/locale'

/** Deletes a court after a question. `leaving` is called before the page is left for the list. */
export function useCourtRemoval(leaving: () => void = () => undefined) {
  const { busy, save } = useSave()

  async function remove(court: PlayingCourt) {
    if (!await confirmAction({ title: 'potvrdomEteObrisatiTeren', subtitle: court.name })) return
    if (!await save(() => court.delete(), error => toast.danger(reasonOf(error)))) return
    leaving()
    await router.push(localePath('/admin/courts/'))
    toast.success('Uspješno ste obrisali novi teren')
  }

  return { busy, remove }
}
