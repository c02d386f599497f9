import { defineStore } from 'pinia'
import { http } from '@/app/http'
import { settings } from '@/app/settings'
import type { Club } from '@/models/Club'
import type { PlayingCourt } from '@/models/PlayingCourt'
import { Surface } from '@/models/Surface'
import { isRecent } from '@/rules/time'

const hour = 3_600_000
let lastRequest = 0
/** The pending request, shared by all callers for the same club. */
let loading: { club: number; done: Promise<void> } | undefined

/** The fields of a club that screens use, with their values before a club has loaded. */
const unknownClub = () => ({
  name: 'Teniski klub',
  logo: '/logo__login.svg' as string | null,
  /** No screen uses `courts` and `filters` at present. They belong to the stored club: keep them. */
  courts: [] as PlayingCourt[],
  filters: { surface: 'any', date: '' },
  address: '',
  city: '',
  county: '',
  description: '',
  email: '',
  /** 0: no club is chosen. */
  id: 0,
  is_active: false,
  latitude: '' as number | '',
  longitude: '' as number | '',
  phone: '',
  postal_code: '',
  region: '',
  subdomain: '',
  weather: 0,
  main_thread: 0,
  payment_accontation: null as Club['payment_accontation'] | null,
  payment_online: null as Club['payment_online'] | null,
  surfaces: [] as Surface[],
  canceled: {} as Club['canceled'],
  memberships: [] as NonNullable<Club['memberships']>,
  type: '' as Club['type'] | '',
  validate_user: '' as Club['validate_user'] | '',
  hide_personal_data: false,
  hide_ranks: false,
  show_competitions: false,
  is_w2p: false,
  social: {} as Partial<NonNullable<Club['social']>> | null,
  hero_images: {
    home: '/club-brand-image.jpg',
    classified: '/hero_classifieds.jpg',
    courts: '/hero_courts.jpg',
    cup: '/liga.jpg',
    doubles: '/hero_doubles.jpg',
    liga: '/liga.jpg',
    news: '/hero_news.jpg',
    notification: '/members.jpg',
    player: '/members.jpg',
    reservation: '/members.jpg',
    result: '/members.jpg',
    school: '/hero_school.jpg',
    trainer: '/hero_trainer.jpg',
    rankings: '/hero_ranks.jpg',
    schedule: '/hero_schedule.jpg',
  } as Record<string, string>,
})

export const useClubStore = defineStore('club', {
  state: () => ({
    ...unknownClub(),
    /** Host name that the loaded record belongs to. */
    club_loaded: '',
    last_update: 0,
  }),

  getters: {
    /** The portal is a club that represents the whole service. */
    isPortal: state => state.id === settings.portalClubId,
    /** False until the club has loaded. */
    hasWallets: state => state.payment_accontation === 1,
    /** On the generic host, there is no club until the user has chosen one. */
    mustBeChosen: state => !state.id && location.hostname === settings.genericHost,
  },

  actions: {
    /** Loads the current club if it is missing, older than an hour, from another host, or forced. Fails silently. */
    async init_club({ force = false } = {}) {
      if (this.mustBeChosen) return
      const fresh = this.club_loaded === location.hostname && isRecent(this.last_update, hour)
      if (fresh && !force) return
      if (force || loading?.club !== this.id) loading = { club: this.id, done: this.load() }
      await loading.done
    },

    /** Loads the club again if it is older than a minute: play may have been stopped for rain, or resumed. */
    async keepFresh() {
      if (!isRecent(this.last_update, 60_000)) await this.init_club({ force: !loading })
    },

    /** Returns the current club's id. Loads the club first if it isn't known yet. */
    async getId() {
      if (!this.id) await this.init_club()
      return this.id
    },

    async load() {
      const { id } = this
      const request = ++lastRequest
      const response = await http.get<Partial<Club>>('v2/club/this').catch(() => undefined)
      if (request !== lastRequest) return
      loading = undefined
      // If the user has chosen another club, that one has its own request.
      if (response && this.id === id && Object.keys(response.data).length) this.setClub(response.data)
    },

    /** Sets a loaded record as the current club. */
    setClub(club: Partial<Club>) {
      const fields = Object.keys(unknownClub()).filter(key => key in club)
      this.$patch(state => {
        Object.assign(state, Object.fromEntries(fields.map(key => [key, club[key as keyof Club]])))
        state.last_update = Date.now()
        state.club_loaded = club.domain ?? ''
      })
    },

    setId(id: number) {
      this.id = id
    },

    /** Loads the service's court surfaces. Keeps the current list if that fails. */
    async loadSurfaces() {
      const surfaces = await Surface.query().all().catch(() => undefined)
      if (surfaces) this.surfaces = surfaces
    },
  },
})
