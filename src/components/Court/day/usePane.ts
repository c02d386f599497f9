import { nextTick, shallowRef, type Component } from 'vue'
import { focusOn } from '@/app/focus'
import { retryAsPageGrows } from '@/app/retryAsPageGrows'
import { showMissingCode } from '@/composables/showError'
import { closeOnBack } from '@/composables/backButton'
import { loadingIndicator } from '@/composables/usePageLoading'
import { useShown } from '@/composables/useShown'
import type { ReservationSlot } from '@/models/PlayingCourt'

const panes = {
  charge: () => import('@/components/Payment/CourtPaymentTerm.vue'),
  block: () => import('@/components/Payment/CourtPaymentBlock.vue'),
}

const bookingElement = ({ id }: ReservationSlot) => document.querySelector<HTMLElement>(`[data-booking="${id}"]`)

/**
 * A form for one booking that replaces the court's day. Closing it scrolls back to the booking.
 * `lead`: how far above the booking, as a time code. 150 is an hour and a half.
 */
export function usePane({ closed, lead = () => 0 }: { closed: () => void; lead?: (booking: ReservationSlot) => number }) {
  const isShown = useShown()
  const pane = shallowRef<{ view: Component; term: ReservationSlot }>()
  let scrollPosition = 0

  /** The day stays visible until the pane's code has loaded. */
  async function openPane(name: keyof typeof panes, term: ReservationSlot) {
    const indicatorTimer = setTimeout(loadingIndicator.start, 200)
    const code = await panes[name]().catch(() => undefined)
    clearTimeout(indicatorTimer)
    loadingIndicator.finish()
    if (!isShown() || pane.value) return
    if (!code) return showMissingCode()
    scrollPosition = window.scrollY
    pane.value = { view: code.default, term }
    window.scrollTo({ top: 0 })
  }

  async function closePane() {
    const { term } = pane.value!
    pane.value = undefined
    closed()
    await nextTick()
    // The booking appears a moment later: only the first court is rendered at once.
    retryAsPageGrows(() => {
      const booking = bookingElement(term)
      if (booking) focusOn(booking)
      return booking !== null
    })
    window.scrollTo({ top: scrollPosition })
    const above = (term.start_time ?? term.time) - lead(term)
    setTimeout(() => {
      const column = bookingElement(term)?.parentElement
      column?.querySelector(`[data-time="${above}"]`)?.scrollIntoView({ behavior: 'smooth' })
    }, 200)
  }

  closeOnBack(() => {
    if (!pane.value) return false
    closePane()
    return true
  })

  return { pane, openPane, closePane }
}
