/*
 * Tests the screens where staff manage booking categories and their hours, mounted with a mocked
 * `http`. The tests act through clicks, typed text and events of child components, then check the
 * request that was sent, the emitted selection or the state of the save button. Each one installs
 * its own responses before mounting, since the components load their data at once. `flushPromises`
 * lets those responses reach the page before the next step looks for an element.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import CourtHoursRanges from './CourtHoursRanges.vue'
import CourtReservationCategories from './CourtReservationCategories.vue'
import { http } from '@/app/http'
import PhotoUpload from '@/components/Photo/PhotoUpload.vue'
import { confirmAction } from '@/composables/confirmAction'
import type { HoursCategory } from '@/models/HoursCategory'
import { useClubStore } from '@/store/club'

/**
 * No router is installed, so links are stubbed.
 */
const global = { stubs: ['RouterLink'] }

// Vitest moves this call above the imports, so the components get the mock too. It returns
// undefined, which isn't a yes, until a test sets an answer.
vi.mock('@/composables/confirmAction', () => ({ confirmAction: vi.fn() }))

it('staff rename a category and it keeps its picture; after they delete it, it is no longer selected', async () => {
  setActivePinia(createPinia())
  useClubStore().$patch({ id: 1 })
  // Plays the back end: the list and the single record are both read from it, and the save and the
  // deletion change it, so a reload shows their effect.
  let stored = [{ id: 3, name: 'Cup', description: '', color: '#3e8ed0', is_paid: 1, image: { id: 9, link: '/cup.jpg' }, image_id: null, club_id: 1 }]
  vi.spyOn(http, 'get').mockImplementation(async url => ({ data: url.endsWith('/3') ? stored[0] : { data: stored, meta: { total: stored.length, last_page: 1 } } }))
  const save = vi.spyOn(http, 'request').mockImplementation(async ({ data }) => {
    stored = [{ ...stored[0]!, name: (data as { name: string }).name }]
    return { data: stored[0] }
  })
  const screen = mount(CourtReservationCategories, { global })
  // The value of the latest `update` event. Throws if there was none yet, so a category must be
  // picked before this is called.
  const chosen = () => screen.emitted<[{ name: string } | undefined]>('update')!.at(-1)![0]
  await flushPromises()

  await screen.find('.pick').trigger('click')
  await screen.find('[aria-label="uredi: Cup"]').trigger('click')
  await flushPromises()
  await screen.find('input.input').setValue('Club cup')
  await screen.find('form').trigger('submit')
  await flushPromises()
  // The request may need more rounds of promises than one flush covers, so the test polls for it.
  await vi.waitFor(() => expect(save).toHaveBeenCalledOnce())
  // The loaded record holds its picture as an object, and its `image_id` is null. The form must
  // send the bare id 9, or the rename wouldn't keep the picture.
  expect(save.mock.lastCall![0]).toMatchObject({ method: 'put', url: 'v2/reservation_category/3', data: { name: 'Club cup', image: 9, color: '#3e8ed0' } })
  await vi.waitFor(() => expect(chosen()?.name).toBe('Club cup'))

  // Empties the stored list, so that after a reload nothing matches the selected id 3 and the
  // selection becomes undefined.
  vi.spyOn(http, 'delete').mockImplementation(async () => void (stored = []))
  vi.mocked(confirmAction).mockResolvedValue(true)
  await screen.find('[aria-label="uredi: Club cup"]').trigger('click')
  await flushPromises()
  await screen.findAll('button').find(button => button.text() === 'obrii')!.trigger('click')
  await flushPromises()
  expect(chosen()).toBeUndefined()
  vi.unstubAllGlobals()
})

it('staff remove hours from a category, but can’t remove a court’s opening hours', async () => {
  setActivePinia(createPinia())
  // One range has neither a membership nor a category, one belongs to category 5 and one to
  // membership 4. Two lines are expected, so one range must be left out.
  const working_hours = [
    { id: 1, cron: '0 8-22 * * *', price: 10, membership_id: null, category_id: null },
    { id: 2, cron: '0 18-20 * * 1,2', price: 0, membership_id: null, category_id: 5 },
    { id: 3, cron: '0 8-22 * * *', price: 8, membership_id: 4, category_id: null },
  ]
  vi.spyOn(http, 'get').mockResolvedValue({ data: { id: 7, working_hours } })
  const remove = vi.spyOn(http, 'delete').mockResolvedValue({})
  vi.mocked(confirmAction).mockResolvedValue(true)
  const screen = mount(CourtHoursRanges, { props: { courtId: 7, category: { id: 5 } as HoursCategory }, global })
  await flushPromises()
  expect(screen.findAll('.line')).toHaveLength(2)
  const buttons = screen.findAll('[aria-label="ukloni"]')
  expect(buttons).toHaveLength(1)
  await buttons[0]!.trigger('click')
  await flushPromises()
  // The 2 at the end is the id of the category's range, which shows that the single button
  // belonged to it and not to the opening hours.
  expect(remove.mock.lastCall![0]).toBe('v2/court/7/working_hours/2')
})

it('staff can save a new category only after its picture is uploaded', async () => {
  setActivePinia(createPinia())
  vi.spyOn(http, 'get').mockResolvedValue({ data: { data: [], meta: { total: 0, last_page: 1 } } })
  let uploaded = () => {}
  // Keeps the first request, the upload, open until the test calls `uploaded`, which does nothing
  // before that request starts. Later requests resolve at once with id 4.
  const send = vi.spyOn(http, 'request').mockImplementationOnce(() => new Promise(done => (uploaded = () => done({ data: { id: 31 } })))).mockResolvedValue({ data: { id: 4 } })
  const screen = mount(CourtReservationCategories, { global })
  await flushPromises()
  await screen.findAll('button').find(button => button.text() === 'unesiKategoriju')!.trigger('click')
  await flushPromises()
  await screen.find('input.input').setValue('Cup')
  const picture = screen.findComponent(PhotoUpload)
  const save = screen.find<HTMLButtonElement>('[type="submit"]')
  picture.vm.$emit('isEditing', true)
  await flushPromises()
  expect(save.element.disabled).toBe(true)
  picture.vm.$emit('isEditing', false)
  // Editing has ended, but the new picture starts the upload, so the button has to stay disabled.
  picture.vm.$emit('update', 'data:image/png;base64,AA==')
  await flushPromises()
  expect(save.element.disabled).toBe(true)
  // Typed during the upload: the response must add the picture's id, 31, without bringing back the
  // earlier name.
  await screen.find('input.input').setValue('Club cup')
  uploaded()
  await flushPromises()
  expect(save.element.disabled).toBe(false)
  await screen.find('form').trigger('submit')
  await flushPromises()
  await vi.waitFor(() => expect(send.mock.lastCall![0]).toMatchObject({ method: 'post', url: 'v2/reservation_category', data: { name: 'Club cup', image: 31, image_id: 31 } }))
  vi.unstubAllGlobals()
})
