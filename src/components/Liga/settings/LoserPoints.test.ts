import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import LoserPoints from './LoserPoints.vue'

it('takes no more points from the winner than the loser gets for a set', async () => {
  const league = reactive({ points: 5, points_loser: 2, points_set_winner: 2, points_match: 0 })
  const form = mount(LoserPoints, { props: { modelValue: league, labels: ['loser', 'match'], placeholder: '' }, global: { mocks: { $t: (key: string) => key } } })
  const fewer = () => form.find('[aria-label="loser −"]').trigger('click')
  await fewer()
  expect(league).toMatchObject({ points_loser: 1, points_set_winner: 1 })
  await fewer()
  expect(league).toMatchObject({ points_loser: 0, points_set_winner: 0 })
})
