/*
 * Times two renders of a tournament bracket inside the browser page: 64 matches, then the 32 that
 * replace them. Styles, component, stores and texts are ready before the clock starts, so the
 * first figure covers mounting and layout alone. The games sit in a shallow ref, and replacing its
 * value triggers the second render.
 */
import { createPinia } from 'pinia'
import { createApp, h, nextTick, shallowRef } from 'vue'
import type { Game } from '@/models/Game'
import { Tournament } from '@/models/Tournament'
import { texts } from '@/plugins/texts'
import { router } from '@/router'
import { useAuthStore } from '@/store/auth'

const image = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="42" height="42"/>'
const side = (id: number) => ({ id, display_name: `Ana Marija Horvat ${id}`, image, link: `/player/${id}`, seed: id < 9 ? id : null, players: [{ id, image }], pivot: { verified: 1 } })

/** A round with this number of matches. Every second one has a result. */
function round(matches: number) {
  return Array.from({ length: matches }, (_, i) => {
    // Match i gets sides 2i + 1 and 2i + 2, so 64 matches use ids 1 to 128 once each, and the
    // eight seeds fill the first four matches.
    const players = [side(2 * i + 1), side(2 * i + 2)]
    const result = { id: i + 1, players, teams: players, sets: [[6, 4], [6, 7], [10, 8]], tie_break: [[0, 0], [5, 7], [0, 0]], winner: 0, verified_at: '2026-05-01T10:00:00Z', played_at: '2026-05-01T10:00:00Z', date: '2026-05-01', comment_count: 0 }
    return { id: i + 1, players, is_surrendered: null, reservation: null, live: null, result: i % 2 ? result : null }
  }) as unknown as Game[]
}

/** Renders the first round of a bracket for 128, then replaces it with the second. */
export default async () => {
  await import('@/styles/index.scss')
  const { default: RoundMatches } = await import('@/components/Cup/bracket/RoundMatches.vue')
  const games = shallowRef(round(64))
  const cup = new Tournament({ id: 1, status: '4', is_doubles: false })
  // The key changes from 64 to 32 with the games, so Vue mounts a new component instead of
  // patching the old one.
  const app = createApp(() => h(RoundMatches, {
    key: games.value.length,
    cup,
    games: games.value,
    isFirstRound: games.value.length === 64,
    isManager: true,
  }))
  app.use(createPinia())
  await texts(app)
  app.use(router)
  useAuthStore().$patch({ user: { id: 6, is_admin: true, admin: [1] } as never, loggedIn: true })
  const root = document.body.appendChild(document.createElement('div'))

  let start = performance.now()
  // Reading offsetHeight forces pending style and layout work to finish before the clock is read.
  const timeOf = () => {
    void document.body.offsetHeight
    return performance.now() - start
  }
  app.mount(root)
  const firstRound = timeOf()
  start = performance.now()
  games.value = round(32)
  // Vue updates the page in a microtask. Without this wait, the old round would still be there
  // when the time is taken.
  await nextTick()
  return { 'bracket of 128: first round rendered': firstRound, 'bracket of 128: second round rendered': timeOf() }
}
