import { computed, reactive, watch } from 'vue'
import { useList } from '@/composables/useList'
import { User, type MemberStatus } from '@/models/User'
import { useClubStore } from '@/store/club'

/** The recipients of a message, as filters of the member list. */
export interface MemberFilter {
  club: number
  /** Empty: any status. */
  club_member_status: MemberStatus | ''
  is_doubles: false
  /** Id of a membership type; empty: any. */
  membership: number | ''
  is_admin: boolean
  is_trainer: boolean
  display_name: string
}

/** The choices that select a group of members, and the list of these members. Loads the list while `isWanted` returns true. */
export function useRecipients(isWanted: () => boolean = () => true) {
  const club = useClubStore()
  const choice = reactive({
    role: 'all' as 'all' | 'isAdmin' | 'isTrainer',
    status: 'all' as 'all' | MemberStatus,
    membership: '' as number | '',
  })
  // Only members have a membership type.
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
