import { computed, reactive, watch } from 'vue'
import { useList } from '@/composables/useList'
import { User, type MemberStatus } from '@/models/User'
import { useClubStore } from '@/store/club'

/** Describes the members whom a message reaches, as the list of members is filtered. */
export interface MemberFilter {
  club: number
  /** Empty: whatever their standing. */
  club_member_status: MemberStatus | ''
  is_doubles: false
  /** Id of a kind of membership; empty: any. */
  membership: number | ''
  is_admin: boolean
  is_trainer: boolean
  display_name: string
}

/** What an administrator chooses to reach a group of members, and whom it reaches; they are listed while `isWanted`. */
export function useRecipients(isWanted: () => boolean = () => true) {
  const club = useClubStore()
  const choice = reactive({
    role: 'all' as 'all' | 'isAdmin' | 'isTrainer',
    status: 'all' as 'all' | MemberStatus,
    membership: '' as number | '',
  })
  // Only members hold a membership.
  watch(() => choice.status, () => (choice.membership = ''), { flush: 'sync' })

  const filter = computed<MemberFilter>(() => ({
    club: club.id,
    club_member_status: choice.status === 'all' ? '' : choice.status,
    is_doubles: false,
    membership: choice.membership,
    is_admin: choice.role === 'isAdmin',
    is_trainer: choice.role === 'isTrainer',
    display_name: '',
  }))

  const list = useList(() => {
    if (!isWanted()) return
    const members = User.include('wallets')
    for (const [key, value] of Object.entries(filter.value)) members.where(key, value)
    return members
  })

  return { choice, filter, list }
}

export type Recipients = ReturnType<typeof useRecipients>
