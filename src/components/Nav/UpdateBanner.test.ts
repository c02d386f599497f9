/*
 * Checks for several platforms and installed versions whether the banner asks for an update.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import UpdateBanner from './UpdateBanner.vue'
import { useAppStore } from '@/store/app'

/**
 * The mocked functions read this object when they are called, so a test has to fill it before it
 * mounts the banner.
 */
const phone = vi.hoisted(() => ({ version: '', platform: 'android' }))
vi.mock('@/app/phone', () => ({ platform: () => phone.platform, installedVersion: async () => phone.version, openOutside: vi.fn() }))

beforeEach(() => setActivePinia(createPinia()))

it.each([
  ['android', '1.320', false],
  ['android', '13.21', true],
  ['android', '13.19', true],
  ['ios', '13.20', true],
])('an %s phone with version %s is told to update: %s', async (platform, version, told) => {
  Object.assign(phone, { platform, version })
  useAppStore().$patch({ app: { android: 1320, ios: 1400 }, updated: Date.now() })
  const banner = mount(UpdateBanner)
  // The installed version arrives through a promise, so the banner is complete only after this.
  await flushPromises()
  expect(banner.find('.updateapp').exists()).toBe(told)
})
