/*
 * Loads the club's courts with their sports and offers them in a dialog, which is imported only
 * when it is first needed.
 */
import { computed, defineAsyncComponent } from 'vue'
import { openDialog } from '@/composables/useDialog'
import { useRecord } from '@/composables/useRecord'
import { PlayingCourt } from '@/models/PlayingCourt'

const ModalSelectCourtCopyData = defineAsyncComponent(() => import('./ModalSelectCourtCopyData.vue'))

/** Selects one of the club's courts, to copy its data to another court. */
export function useCourtCopy() {
  const courts = useRecord(() => 'courts', () => PlayingCourt.include('sports').all())

  // The options are read when the dialog opens. Before the courts have loaded the list is empty,
  // so check `hasCourts` first.
  const pickCourt = (onUpdate: (court: PlayingCourt) => void) => openDialog(ModalSelectCourtCopyData, {
    title: 'popisTerena',
    subtitle: 'Odaberite teren čije podatke želite kopirati',
    options: courts.record ?? [],
    onUpdate,
  })

  return { hasCourts: computed(() => Boolean(courts.record?.length)), pickCourt }
}
