import { confirmAction } from '@/composables/confirmAction'

/** Asks before an automatic draw replaces a draw that has players, since a manager may have placed them by hand. */
export const confirmDraw = async (hasPlayers: boolean) =>
  !hasPlayers || confirmAction({ title: 'automatskoRasporeivanje', subtitle: 'Jeste li sigurni?' })
