import { useRecord } from '@/composables/useRecord'
import { ShopProduct } from '@/models/ShopProduct'
import { useClubStore } from '@/store/club'

/** Loads the current club's stringing service; null if it has none. */
export function useStringing() {
  const club = useClubStore()
  return useRecord(() => club.id || undefined, async id => await ShopProduct.stringingService(id) ?? null)
}
