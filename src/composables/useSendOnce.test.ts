/*
 * Checks that `useSendOnce` asks `isThere` before it sends again. Each test calls the same `once`
 * twice, because what is remembered about an unanswered attempt lives in that function.
 */
import { expect, it, vi } from 'vitest'
import { useSendOnce } from './useSendOnce'

it('sends nothing again that has arrived without an answer', async () => {
  const send = vi.fn().mockRejectedValue(new Error('no answer'))
  const isThere = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(true)
  const once = useSendOnce()
  // Even the question fails, so the attempt stays open. The second call asks first, hears true and
  // returns without sending.
  await expect(once(send, isThere)).rejects.toThrow('offline')
  await once(send, isThere)
  expect(send).toHaveBeenCalledTimes(1)
})

it('sends again what has not arrived', async () => {
  const send = vi.fn().mockRejectedValueOnce(new Error('no answer')).mockResolvedValue(undefined)
  const once = useSendOnce()
  await expect(once(send, async () => false)).rejects.toThrow('no answer')
  // `isThere` says false, so `send` runs a second time.
  await once(send, async () => false)
  expect(send).toHaveBeenCalledTimes(2)
})
