/*
 * Mounts the upload field in a parent that shows an image instead of the field as soon as it has a
 * picture. The parent stores what the field emits in two refs, so the test can check that the end
 * of cropping arrives although the field is removed in the same update.
 */
import { mount } from '@vue/test-utils'
import { defineComponent, h, nextTick, ref } from 'vue'
import { expect, it, vi } from 'vitest'
import PhotoChooser from './PhotoChooser.vue'
import PhotoCropper from './PhotoCropper.vue'
import PhotoUpload from './PhotoUpload.vue'

// An empty cropper stands in, so the test emits `cropped` itself.
vi.mock('./PhotoCropper.vue', () => ({ __esModule: true, default: { name: 'PhotoCropper', render: () => null } }))

it('reports the end of cropping even if the parent removes the field with the new picture', async () => {
  const picture = ref<string | null>(null)
  const isCropping = ref(false)
  const Holder = defineComponent(() => () => picture.value ? h('img') : h(PhotoUpload, {
    onUpdate: (cut: string | null) => (picture.value = cut),
    onIsEditing: (cropping: boolean) => (isCropping.value = cropping),
  }))
  const screen = mount(Holder, { global: { stubs: { AppIcon: true } } })
  const choose = async () => {
    screen.findComponent(PhotoChooser).vm.$emit('picture', 'data:chosen')
    await vi.waitFor(() => expect(screen.findComponent(PhotoCropper).exists()).toBe(true))
    expect(isCropping.value).toBe(true)
  }
  await choose()
  screen.findComponent(PhotoCropper).vm.$emit('cropped', 'data:cut')
  await nextTick()
  expect(screen.find('img').exists()).toBe(true)
  expect(isCropping.value).toBe(false)

  // Now the parent sets the picture during cropping: no `cropped` event comes, and only the
  // removal can end it.
  picture.value = null
  await nextTick()
  await choose()
  picture.value = 'data:copied'
  await nextTick()
  expect(isCropping.value).toBe(false)
})
