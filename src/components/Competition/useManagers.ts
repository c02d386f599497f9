import { computed } from 'vue'
import { useRights } from '@/composables/useRights'
import type { Person } from '@/models/User'

/** Whether the viewer manages a competition: as its administrator, or as an administrator of its club. */
export function useManagers(competition: () => { admins?: Person[]; club_id: number } | undefined) {
  const { user, isAdmin } = useRights()
  const isOwnAdmin = computed(() => competition()?.admins?.some(({ id }) => id === user.value?.id) ?? false)
  const isClubAdmin = computed(() => isAdmin.value && user.value!.admin.includes(competition()?.club_id ?? 0))
  return { isOwnAdmin, isClubAdmin, isManager: computed(() => isOwnAdmin.value || isClubAdmin.value) }
}
