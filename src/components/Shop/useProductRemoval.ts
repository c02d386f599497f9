import { useRemoval } from '@/composables/useRemoval'
import type { ShopProduct } from '@/models/ShopProduct'

/** Deletes a product after a question, and goes on to the shop. */
export function useProductRemoval(gone = () => {}) {
  const { busy, remove } = useRemoval({
    question: 'jesteLiSigurni',
    success: 'Uspješno ste obrisali proizvod',
    failure: 'Došlo je do greške. Pokušajte ponovno.',
    next: () => {
      gone()
      return '/shop'
    },
  })

  return { busy, removeProduct: (product: ShopProduct) => remove({ title: product.name, delete: () => product.delete() }) }
}
