/*
 * Checks that lowering the loser's points lowers `points_set_winner` by the same step, from 2 over
 * 1 to 0.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import LoserPoints from './LoserPoints.vue'

it('an administrator lowers the points of the loser, and the winner’s deduction follows', async () => {
  // The test listens to no update event, so it passes only if the component changes this very
  // object.
  const league = reactive({ points: 5, points_loser: 2, points_set_winner: 2, points_match: 0 })
  const form = mount(LoserPoints, { props: { modelValue: league, labels: ['loser', 'match'], placeholder: '' } })
  const fewer = () => form.find('[aria-label="loser −"]').trigger('click')
  await fewer()
  expect(league).toMatchObject({ points_loser: 1, points_set_winner: 1 })
  await fewer()
  expect(league).toMatchObject({ points_loser: 0, points_set_winner: 0 })
})
