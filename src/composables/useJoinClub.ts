import { toast } from './toast'
import { useSave } from './useSave'
import { User } from '@/models/User'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'

/** Makes the signed-in user a member of the current club. */
export function useJoinClub() {
  const auth = useAuthStore()
  const club = useClubStore()
  const { busy, save } = useSave()

  const join = () => save(async () => {
    if (!auth.user || !club.id) return
    try {
      await new User({ id: auth.user.id, newMember: club.id }).save()
      toast.success('Uspješno ste se prijavili u novi klub')
    } finally {
      await auth.refreshUser().catch(() => undefined)
    }
  }, 'Došlo je do greške, pokušajte ponovno')

  return { busy, join }
}
