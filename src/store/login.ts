import { defineStore } from 'pinia'
import { http } from '@/app/http'

type Query = Record<string, unknown>

/** The page to open after the sign-in, and the profile from a social network until it is connected to an account. */
export const useLoginStore = defineStore('login', {
  state: () => ({
    /** The page that opens after the sign-in: the one that required it. */
    back: '/',
    social: { email: '', id: '' as string | 0, name: '', token: '', service: '' },
  }),
  actions: {
    set_social(query: Query) {
      const text = (key: string) => (query[key] ? String(query[key]) : '')
      this.social = { email: text('email'), id: text('id') || 0, name: text('name'), token: text('token'), service: text('service') }
    },
    async connect_social() {
      const { id, email, token, service } = this.social
      await http.post('/v2/login/connect', { id, email, token, service })
    },
  },
})
