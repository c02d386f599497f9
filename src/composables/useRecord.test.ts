import { AxiosError, type AxiosResponse } from 'axios'
import { effectScope } from 'vue'
import { expect, it, vi } from 'vitest'
import { useRecord } from './useRecord'

const refusal = (status: number) => new AxiosError('', undefined, undefined, undefined, { status } as AxiosResponse)

it('keeps what it holds through a failure, but not what is gone', async () => {
  const find = vi.fn().mockResolvedValue('a match')
  const state = effectScope().run(() => useRecord(() => 1, find))!
  await state.reload()
  find.mockRejectedValueOnce(refusal(500))
  await state.reload()
  expect(state).toMatchObject({ record: 'a match', failed: true, status: 500 })
  find.mockRejectedValueOnce(refusal(404))
  await state.reload()
  expect(state).toMatchObject({ record: undefined, failed: true, status: 404 })
})
