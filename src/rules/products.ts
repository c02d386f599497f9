import type { ShopProduct } from '@/models/ShopProduct'

/** The list in which a product stands. */
export const listOf = ({ special }: Pick<ShopProduct, 'special'>) =>
  (special === 'service' ? '/services' : special === 'stringing' ? '/services/stringing' : '/shop')
