/*
 * Tries out a bracket that is never saved, in two parts: `useLots` is called directly to move
 * players between the list and the bracket, and the result dialog is mounted and clicked through.
 * Both tests then read the reactive objects that were changed in place.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import type { LotMatch } from './lotMatch'
import ModalResultCupEmpty from './ModalResultCupEmpty.vue'
import { useLots } from './useLots'
import { t } from '@/app/i18n'

it('a user places players in the bracket, swaps and removes them, and fills it at random', () => {
  const players = [1, 2, 3].map(id => ({ id, display_name: `P${id}`, image: null, age: 30 }))
  const lots = useLots(() => players, () => 4)
  // `playerList[0]` is read anew each time: P1 goes to place 3 and leaves the list, so the next
  // call puts P2 in place 0. The swap moves P1 to place 1, and clearing place 0 returns P2 to the
  // end of the list, behind P3.
  lots.seat(lots.bracket, 3, lots.playerList[0]!)
  lots.seat(lots.bracket, 0, lots.playerList[0]!)
  lots.swap(3, 1)
  lots.clear(lots.bracket, 0)
  expect(lots.bracket.map(player => player?.id)).toEqual([undefined, 1, undefined, undefined])
  expect(lots.playerList.map(({ id }) => id)).toEqual([3, 2])
  lots.randomOrder()
  // The draw replaces the bracket with one entry per player, so it has three places here, not
  // four. The ids are sorted because their order is random.
  expect(lots.bracket.map(player => player?.id).sort()).toEqual([1, 2, 3])
  expect(lots.playerList).toEqual([])
})

it('a user confirms a score in the dialog, and the match in the list has it', async () => {
  const match: LotMatch = reactive({
    id: 1, isPlayed: false, verified: 0, winner: false, created_at: '2026-05-01T10:00:00Z', court: null, comment_count: 0,
    players: [{ id: 1, name: 'Ana', user_image: null }, { id: 2, name: 'Iva', user_image: null }],
    sets: Array.from({ length: 5 }, (): [number, number] => [0, 0]),
  })
  const dialog = mount(ModalResultCupEmpty, {
    props: { players: match },
    global: { mocks: { $t: t, $localePath: (path: string) => path, $date: String } },
  })
  const press = (text: string) => dialog.findAll('button').find(button => button.text() === text)!.trigger('click')
  // The fifth button stands for 4 games and the seventh for 6, as the buttons count from 0.
  await dialog.find('[aria-label="Ana"] button:nth-child(5)').trigger('click')
  await dialog.find('[aria-label="Iva"] button:nth-child(7)').trigger('click')
  await press('Gotov meč')
  await press('Tepih')
  await press('Potvrdi')
  // `winner: true` means the second side, here Iva with 6 games to 4.
  expect(match).toMatchObject({ isPlayed: true, winner: true, court: { id: 4 } })
  expect(match.sets[0]).toEqual([4, 6])
  expect(dialog.emitted('close')).toHaveLength(1)
})
