/*
 * Defines two sets of categories that belong to a club: those that bookings carry, changed by
 * staff, and those for hours, changed by administrators. Both are plain resources, with lists that
 * aren't paged and are ordered by id.
 */
import { administrators, asSent, bit, idOf, resource, staff, text, type Field } from '../engine'
import { categories, type CategoryRow } from '../tables/bookings'
import { media } from '../tables/clubs'
import { hoursCategories, type HoursCategoryRow } from '../tables/courts'

/**
 * Returns a new object with the picture's row in `image`. `createBookings` stores this result in
 * the booking, so new fields here also end up in stored bookings.
 */
export const showCategory = (category: CategoryRow) => ({ ...category, image: media.get(category.image_id) ?? null })

/** Without a new picture, the stored one stays. */
const image: Field<number | null> = body => idOf(body.image) ?? undefined

resource<CategoryRow>({
  paths: ['reservation_category'],
  table: categories,
  show: showCategory,
  order: 'id',
  unpaged: true,
  may: { create: staff, update: staff, delete: staff },
  fields: { name: text, description: text, color: text, is_paid: bit, image_id: image },
  required: ['name'],
  defaults: call => ({ name: '', description: '', color: '#DCE0B5', is_paid: 0, image_id: null, club_id: call.clubId }),
})

const attractive = 'Atraktivni termini'

resource<HoursCategoryRow>({
  paths: ['hours_category'],
  table: hoursCategories,
  order: 'id',
  unpaged: true,
  may: { create: administrators, update: administrators, delete: administrators },
  fields: {
    // An attractive category, marked by 1 or "1", gets the fixed name, and the name in the request
    // is ignored.
    name: (body, key, stored) => (Number(body.is_attractive) === 1 ? attractive : text(body, key, stored)),
    description: text,
    color: text,
    is_paid: bit,
    is_attractive: bit,
    type: text,
    selected_type: asSent<object>(),
  },
  defaults: call => ({ name: '', description: '', color: '#DCE0B5', is_paid: 0, is_attractive: 0, type: '', selected_type: {}, club_id: call.clubId }),
})
