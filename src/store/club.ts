import { defineStore } from 'pinia'
import { http } from '@/app/http'
import { settings } from '@/app/settings'
import type { Club } from '@/models/Club'
import type { PlayingCourt } from '@/models/PlayingCourt'
import { Surface } from '@/models/Surface'
import { isRecent } from '@/rules/time'

const hour = 3_600_000
let lastQuestion = 0
/** The question under way, which later callers of the same club share. */
let loading: { club: number; done: Promise<void> } | undefined

/** The fields of the current club that screens read, as they stand before a club is loaded. */
const unknownClub = () => ({
  name: 'Teniski klub',
  logo: '/logo__login.svg' as string | null,
  /** Nothing fills or reads these two yet: screens ask for the courts that they show. */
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
    /** The service-wide portal stands for all clubs. */
    isPortal: state => state.id === settings.portalClubId,
  },

  actions: {
    /** Loads the current club when it is missing, older than an hour, of another host, or when forced. Fails silently. */
    async init_club({ force = false } = {}) {
      if (location.hostname === settings.genericHost && !this.id) return
      const fresh = this.club_loaded === location.hostname && isRecent(this.last_update, hour)
      if (fresh && !force) return
      if (force || loading?.club !== this.id) loading = { club: this.id, done: this.load() }
      await loading.done
    },

    /** The current club's id. Loads the club only if no id is known yet. */
    async getId() {
      if (!this.id) await this.init_club()
      return this.id
    },

    async load() {
      const asked = this.id
      const question = ++lastQuestion
      const answer = await http.get<Partial<Club>>('v2/club/this').catch(() => undefined)
      if (question !== lastQuestion) return
      loading = undefined
      // A club chosen meanwhile has a question of its own.
      if (answer && this.id === asked && Object.keys(answer.data).length) this.take(answer.data)
    },

    take(club: Partial<Club>) {
      const kept = Object.keys(unknownClub()).filter(key => key in club)
      this.$patch(state => {
        Object.assign(state, Object.fromEntries(kept.map(key => [key, club[key as keyof Club]])))
        state.last_update = Date.now()
        state.club_loaded = club.domain ?? ''
      })
    },

    setId(id: number) {
      this.id = id
    },

    /** The court surfaces of the service; the list stays as it was when they can't be had. */
    async loadSurfaces() {
      const surfaces = await Surface.query().all().catch(() => undefined)
      if (surfaces) this.surfaces = surfaces
    },
  },
})
