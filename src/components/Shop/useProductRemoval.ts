import { useRouter } from 'vue-router'
import { useRemoval } from '@/composables/useRemoval'
import type { ShopProduct } from '@/models/ShopProduct'
import { localePath } from '@/router/locale'

/** Deletes a product after a question, and goes on to the shop. */
export function useProductRemoval(gone = () => {}) {
  const router = useRouter()
  const { busy, remove } = useRemoval({
    question: 'jesteLiSigurni',
    success: 'Uspješno ste obrisali proizvod',
    failure: 'Došlo je do greške. Pokušajte ponovno.',
  })

  async function removeProduct(product: ShopProduct) {
    if (!await remove({ title: product.name, delete: () => product.delete() })) return
    gone()
    await router.push(localePath('/shop'))
  }

  return { busy, removeProduct }
}
