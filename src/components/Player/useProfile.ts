/*
 * Loads a user into an editable draft, saves it, and lets the user leave the club or delete the
 * account. `profileOf` prepares each loaded user for the form, and a successful save loads the
 * user again through it. Both ways of leaving mark the draft as saved before the page changes, so
 * that unsaved input doesn't count any more.
 */
import { computed } from 'vue'
import { useAccountRemoval } from './useAccountRemoval'
import { useLeavingPupils } from '@/components/School/useLeavingPupils'
import { plainDay } from '@/app/dates'
import { t } from '@/app/i18n'
import { showErrorOr } from '@/composables/showError'
import { toast } from '@/composables/toast'
import { useDraft } from '@/composables/useDraft'
import { loadingIndicator } from '@/composables/usePageLoading'
import { useRights } from '@/composables/useRights'
import { useSave } from '@/composables/useSave'
import { updateClubMembers } from '@/models/ClubMemberUpdate'
import { User } from '@/models/User'
import { router } from '@/router'
import { localePath } from '@/router/locale'
import { useAuthStore } from '@/store/auth'

const tryAgain = 'Došlo je do greške, pokušajte ponovno'

/** Fields that are only sent. The back end never returns the password, and returns the picture as a link in `image`. */
const sentOnly = () => ({ new_image: null as string | null, new_password: '', new_password_confirmation: '' })

export type Profile = User & ReturnType<typeof sentOnly> & { hidden_fields: { hide_my_phone: boolean } }

/**
 * A full date wins. With only a year, such as 1990, the result is 1990-01-01, and with neither it
 * is null.
 */
function birthDate({ birth_date, birthyear }: User) {
  if (birth_date) return plainDay(birth_date)
  return birthyear ? `${birthyear}-01-01` : null
}

/**
 * Adds to the loaded user itself instead of copying it. `sentOnly` is called for each user, so the
 * passwords and the new picture are empty again after a reload. The phone is shown unless the
 * stored fields say otherwise, because they are spread after the default.
 */
const profileOf = (user: User) => Object.assign(user, sentOnly(), {
  birth_date: birthDate(user),
  hidden_fields: { hide_my_phone: false, ...user.hidden_fields },
}) as Profile

/** Returns whether the user can edit a profile: their own, or any as an administrator. Otherwise redirects to the error page. */
export function mayEditProfile(id: string) {
  const { user, isAdmin } = useRights()
  const may = isAdmin.value || String(user.value?.id) === id
  if (!may) router.replace(localePath('/401'))
  return may
}

/** Loads a user's profile, and saves its changes. */
export function useProfile(id: string) {
  const auth = useAuthStore()
  // A separate `save`, so that leaving the club has a busy state apart from that of the form.
  const { busy: isLeaving, save: saveLeaving } = useSave()
  const { confirmRemoval } = useLeavingPupils()
  const { loaded, draft: profile, markSaved, isChanged, busy, save } = useDraft(async () => profileOf(await User.find(id)))

  const { user } = useRights()
  const isMe = computed(() => String(user.value?.id) === id)
  // `markSaved` runs as `leaving`, just before the account removal leaves the page.
  const removal = useAccountRemoval(isMe.value, markSaved)
  const refreshUser = () => auth.refreshUser().catch(() => undefined)

  /** `refused` can show the back end's validation errors. */
  async function submit(refused?: (error: unknown) => void) {
    loadingIndicator.start()
    await save({
      done: 'Uspješno ste spremili promjene',
      failed(error) {
        refused?.(error)
        toast.danger(tryAgain)
      },
      // `refreshUser` swallows its own errors, so only a failed reload of the profile can reject
      // here.
      next: () => Promise.all([loaded.reload(), refreshUser()]),
    })
    loadingIndicator.finish()
  }

  async function leaveClub() {
    if (!await confirmRemoval([Number(id)], isMe.value
      ? { title: 'ilaniSeIzKluba', subtitle: 'Nakon potvrde više nećete biti više član kluba' }
      : { title: 'uklanjanjeKorisnikaIzKluba', subtitle: `${loaded.record!.display_name}. ${t('Nakon potvrde korisnik neće biti više član kluba')}` })) return
    await saveLeaving(() => updateClubMembers({ delete: [{ id: Number(id) }] }), {
      done: 'Uspješno ste se uklonili korisnika iz kluba',
      failed: showErrorOr(tryAgain),
      // The draft is marked first, and the signed-in user is refreshed before the redirect. A
      // failed refresh doesn't prevent the redirect.
      async next() {
        markSaved()
        await refreshUser()
        return '/player'
      },
    })
  }

  return {
    loaded, profile, isMe, isChanged, busy, submit, leaveClub,
    isLeaving: computed(() => isLeaving.value || removal.busy.value),
    deleteAccount: () => removal.remove(Number(id)),
  }
}
