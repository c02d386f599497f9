/*
 * Passes the texts and the delete call of a product to the shared removal, and runs the caller's
 * `onDeleted` just before the path of the shop is returned.
 */
import { useRemoval } from '@/composables/useRemoval'
import type { ShopProduct } from '@/models/ShopProduct'

/** Deletes a product after a confirmation, then opens the shop. */
export function useProductRemoval(onDeleted = () => {}) {
  const { busy, remove } = useRemoval({
    question: 'jesteLiSigurni',
    success: 'Uspješno ste obrisali proizvod',
    failure: 'Došlo je do greške. Pokušajte ponovno.',
    next: () => {
      onDeleted()
      return '/shop'
    },
  })

  return { busy, removeProduct: (product: ShopProduct) => remove({ title: product.name, delete: () => product.delete() }) }
}
