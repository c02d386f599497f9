/*
 * Follows a repeated message on a fake clock until its toast ends.
 */
import { expect, it, vi } from 'vitest'
import { toast, toasts } from './toast'

it('a repeated message appears once and stays longer', () => {
  vi.useFakeTimers()
  toast.danger('ne')
  vi.advanceTimersByTime(4000)
  toast.danger('ne')
  toast.info('ne')
  expect(toasts.map(({ kind }) => kind)).toEqual(['danger', 'info'])
  // At 8000 ms, info has ended at 7500; danger now lasts until 9000.
  vi.advanceTimersByTime(4000)
  expect(toasts.map(({ kind }) => kind)).toEqual(['danger'])
  vi.advanceTimersByTime(1000)
  expect(toasts).toEqual([])
  vi.useRealTimers()
})
