import type { ShopProduct } from '@/models/ShopProduct'

/** The path of the list that contains the product. */
export function listPath({ special }: Pick<ShopProduct, 'special'>) {
  if (special === 'service') return '/services'
  return special === 'stringing' ? '/services/stringing' : '/shop'
}
