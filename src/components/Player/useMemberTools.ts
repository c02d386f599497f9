import { computed, ref } from 'vue'
import type { Member } from './useMember'
import { t } from '@/app/i18n'
import { confirmAction } from '@/composables/confirmAction'
import { toast } from '@/composables/toast'
import { loadingIndicator } from '@/composables/usePageLoading'
import { useSave } from '@/composables/useSave'
import { useShown } from '@/composables/useShown'
import { useSignOut } from '@/composables/useSignOut'
import { updateClubMembers } from '@/models/ClubMemberUpdate'
import type { MembershipType } from '@/models/MembershipType'
import { TrainerOffer } from '@/models/TrainerOffer'
import { User } from '@/models/User'
import { UserMembership } from '@/models/UserMembership'
import { router } from '@/router'
import { localePath } from '@/router/locale'
import { useAuthStore } from '@/store/auth'

const tryAgain = 'Došlo je do greške, pokušajte ponovno'

/** What changes a member: his standing, his roles, his kind of membership, his account. One change at a time. */
export function useMemberTools({ player, entry, isMe, isBlocked, links }: Member) {
  const auth = useAuthStore()
  const signOut = useSignOut()
  const isShown = useShown()
  const { busy, save } = useSave()

  /** Which control works. */
  const working = ref('')

  async function run(control: string, work: () => Promise<unknown>, failed?: Parameters<typeof save>[1]) {
    if (busy.value) return
    working.value = control
    await save(work, failed)
    working.value = ''
  }

  /** The own rights may be among what changed. */
  const reload = () => Promise.all([player.reload(), isMe.value && auth.refreshUser().catch(() => undefined)])

  /** An answer may get lost after the work was done: `state` tells. Whoever tried again would undo it. */
  async function change(work: () => Promise<unknown>, state: () => unknown) {
    const before = state()
    const failure = await work().then(() => undefined, (error: unknown) => error)
    await reload()
    if (failure && state() === before) throw failure
  }

  const setStanding = (control: string, list: 'member' | 'blocked' | 'cashier') => run(control, async () => {
    const lists = { member: [], applicant: [], blocked: [], cashier: [], [list]: [player.record!] }
    await change(() => updateClubMembers(lists), () => `${entry.value?.type} ${entry.value?.cashier}`)
    toast.success('Izmjene su spremljene')
  }, tryAgain)

  async function switchAdministrator() {
    // Who gives up the own role can't take it back.
    if (isMe.value && !await confirmAction({ title: 'Ukloni kao administratora', subtitle: 'Jeste li sigurni?' })) return
    await run('admin', async () => {
      await change(() => new User({ id: player.record!.id, update_admin: true }).save(), () => player.record?.is_admin)
      toast.success('Podaci su uspješno osvježeni')
    })
  }

  const switchTrainer = () => run('trainer', async () => {
    const { id, is_trainer, display_name } = player.record!
    await change(
      () => (is_trainer ? new TrainerOffer({ id: is_trainer }).delete() : new TrainerOffer({ user_id: id }).save()),
      () => Boolean(player.record?.is_trainer),
    )
    if (is_trainer) toast.danger(`${display_name} ${t('nije više trener')}`)
    else toast.success(`${display_name} ${t('je postavljen kao trener')}`)
  })

  const heldType = computed(() => links.record?.[0]?.membership_id)

  /** A player holds one kind of membership: another takes its place, the same again takes it away. */
  function chooseMembership(type: MembershipType) {
    const [held] = links.record ?? []
    const wanted = held?.membership_id === type.id ? undefined : type.id
    return run('membership', async () => {
      const failure = await replaceLink(held, wanted ? type : undefined).then(() => undefined, (error: unknown) => error)
      await links.reload()
      // An answer may have got lost after the work was done.
      if (failure && heldType.value !== wanted) throw failure
      toast.success('Uspješno ste promijenili članstvo')
    }, () => toast.danger(held && !heldType.value ? 'dosadanjiTipLanstvaJeUklonjenAliNoviNijeSpremljenO' : 'Došlo je do greške. Pokušajte ponovno.'))
  }

  async function replaceLink(held: UserMembership | undefined, type: MembershipType | undefined) {
    if (held) await held.for(player.record!).delete()
    if (type) await new UserMembership({ membership: type }).for(player.record!).save()
  }

  async function toPlayers() {
    if (isShown()) await router.push(localePath('/player'))
  }

  async function removeFromClub() {
    if (!await confirmAction({ title: 'uklanjanjeKorisnikaIzKluba', subtitle: 'Nakon potvrde korisnik neće biti više član kluba' })) return
    loadingIndicator.start()
    await run('remove', async () => {
      await updateClubMembers({ delete: [player.record!] })
      toast.success('Uspješno ste se uklonili korisnika iz kluba')
      await toPlayers()
    }, tryAgain)
    loadingIndicator.finish()
  }

  async function deleteAccount() {
    const question = isMe.value
      ? { title: 'brisanjeProfila', subtitle: 'Nakon potvrde više nećete imati profil' }
      : { title: 'trajnoObriiKorisnika', subtitle: 'Nakon brisanja korisnika svi podaci će biti obrisani' }
    if (!await confirmAction(question)) return
    await run('delete', async () => {
      await player.record!.delete()
      toast.success('Uspješno ste obrisali profil')
      await (isMe.value ? signOut() : toPlayers())
    }, tryAgain)
  }

  return {
    busy,
    working,
    confirm: () => setStanding('confirm', 'member'),
    switchBlock: () => setStanding('block', isBlocked.value ? 'member' : 'blocked'),
    switchCashier: () => setStanding('cashier', 'cashier'),
    switchAdministrator,
    switchTrainer,
    chooseMembership,
    heldType,
    removeFromClub,
    deleteAccount,
  }
}

export type MemberTools = ReturnType<typeof useMemberTools>
