/*
 * Fills the shop: categories and products first, then rackets, orders and work orders that refer
 * to them. `seedOffer` hands back the products needed later, `order` turns them into a purchase,
 * and `jobOf` derives the matching work order from that purchase. Buyers, ages and states of the
 * 45 generated orders follow from the loop counter, not from chance. Other clubs get a few
 * products as well, but the orders all belong to club 1.
 */
import { hoursFromNow, moment, onDay } from '../clock'
import { account } from '../tables/accounts'
import { media } from '../tables/clubs'
import { categories, category, equipment, orders, products, workOrders, type OrderRow, type ProductRow, type WorkOrderRow } from '../tables/shop'
import { memberIds, personId } from './accounts'

/**
 * `offer` takes `picture` out of the fields, because it becomes a media row of its own whose id
 * goes into `image_id`. The other fields override the defaults, such as `club_id: 1`.
 */
function seedOffer() {
  for (const [name, id] of [['Loptice', category.balls], ['Odjeća', category.clothing], ['Žice', category.strings]] as const) {
    categories.add({ id, name, description: '', image: null })
  }
  const offer = (name: string, price: number, { picture, ...fields }: Partial<ProductRow> & { picture?: string } = {}) =>
    products.add({
      club_id: 1, name, price, description: '', tax_percent: 25, category_id: null, type: 'simple', special: null, status: 'active',
      image_id: picture ? media.add({ link: `/images/goods/${picture}.svg` }).id : null, ...fields,
    })
  // The list shows the latest products first.
  offer('Tečaj servisa', 40, { special: 'service', picture: 'balls/2', description: 'Četiri sata s trenerom, u skupini do četvero.' })
  offer('Najam stroja za loptice', 15, { special: 'service', picture: 'balls/0', description: 'Za sat vremena, s lopticama.' })
  for (const [name, price, picture, category_id] of [
    ['Loptice za djecu, narančaste', 7.5, 'balls/1', category.balls],
    ['Loptice za trening, vreća od 72', 95, 'balls/3', category.balls],
    ['Loptice, karton od 18 tuba', 140, 'balls/2', category.balls],
    ['Klupska majica', 25, 'shirt/0', category.clothing],
    ['Klupska majica, ženska', 25, 'shirt/1', category.clothing],
    ['Majica za trening', 34, 'shirt/3', category.clothing],
    ['Dječja majica', 18, 'shirt/2', category.clothing],
    ['Kapa sa štitnikom', 16, undefined, category.clothing],
    ['Majica s imenom', 29, 'shirt/0', category.clothing],
    ['Znojnici, par', 5, undefined, category.clothing],
    ['Torba za šest reketa', 69, 'bag/0', null],
    ['Torba za tri reketa', 45, 'bag/1', null],
    ['Ruksak s pretincem za reket', 52, 'bag/2', null],
    ['Dječji reket 23"', 35, 'racket/1', null],
    ['Dječji reket 25"', 39, 'racket/3', null],
    ['Reket za početnike', 79, 'racket/0', null],
    ['Omot za dršku, 12 komada', 30, 'grip/2', null],
    ['Omot za dršku, upijajući', 5, 'grip/0', null],
    ['Torba za obuću', 18, 'bag/3', null],
    ['Kanta s 40 loptica', 48, 'balls/3', category.balls],
    ['Turnirski reket 300 g', 169, 'racket/2', null],
  ] as const) offer(name, price, { picture, category_id })
  offer('Zaštitna folija za rub reketa', 8, {
    description: 'Prozirna folija koja štiti gornji rub reketa od grebanja po zemljanom terenu. U pakiranju su dvije trake dugačke četrdeset '
      + 'centimetara, dovoljne za dva reketa. Lijepi se na suh i čist okvir, a skida bez tragova.',
  })
  offer('Majica za novu sezonu', 32, { status: 'draft', category_id: category.clothing, picture: 'shirt/3' })
  // Added after the rest of club 1's products, so they top its list. The strings are created in
  // the order written and then reversed, so `strings[0]` is Poliester 1.25, the latest one.
  const used = {
    balls: offer('Loptice, tuba od 4', 8.5, { picture: 'balls/0', category_id: category.balls, description: 'Za zemlju i tvrdu podlogu.' }),
    grip: offer('Omot za dršku', 4, { picture: 'grip/1' }),
    // No longer sold, but included in old orders.
    old: offer('Traka za glavu', 6, { category_id: category.clothing }),
    stringing: offer('Špananje reketa', 12, {
      picture: 'racket/2', special: 'stringing',
      description: 'Reket ostavite na recepciji. Gotov je za dva dana, a prije turnira i isti dan.',
    }),
    strings: [
      offer('Sintetika 1.30', 6, { special: '', category_id: category.strings }),
      offer('Hibrid: poliester i multifilament', 16.5, { picture: 'reel/3', special: '', category_id: category.strings }),
      offer('Multifilament 1.30', 14, { picture: 'reel/1', special: '', category_id: category.strings, description: 'Mekan, za osjetljiv lakat' }),
      offer('Poliester 1.25', 9, { picture: 'reel/0', special: '', category_id: category.strings, description: 'Kontrola i dugotrajnost' }),
    ].reverse(),
  }
  // The row leaves the table, but `used.old` still carries the id and price that `order` copies.
  products.remove(used.old.id)
  // Other clubs have few products. Club 3 offers no stringing.
  offer('Loptice, tuba od 3', 7, { club_id: 2, picture: 'balls/0' })
  offer('Špananje', 10, { club_id: 2, special: 'stringing' })
  offer('Loptice, tuba od 3', 7, { club_id: 3 })
  return used
}

export function seedShop() {
  const { balls, grip, old, stringing, strings } = seedOffer()

  const ownRacquet = equipment.add({
    player_id: account.member, name: 'Crveni 300 g', description: 'Za zemlju', image: '/images/goods/racket/1.svg', data: { string: 'Poliester 1.25', tension: 24 },
  })
  equipment.add({ player_id: account.member, name: 'Stari rezervni', description: '', image: null, data: {} })
  // Rackets of the members at positions 0, 2, 5 and 9, with tensions from 22 to 25. The order loop
  // looks them up by buyer.
  const racquets = [0, 2, 5, 9].map((index, i) => equipment.add({
    player_id: memberIds[index]!, name: ['Plavi 285 g', 'Crni, duga drška', 'Turnirski', 'Bijeli'][i]!, description: '',
    image: i % 2 ? null : `/images/goods/racket/${i}.svg`, data: { tension: 22 + i },
  }))

  // The price is copied into each item, so an order keeps it when the product changes. An odd age
  // in days makes `admin` the creator, an even one `cashier`. The minute is derived too: 35 days
  // ago gives 245 % 60 = 5.
  const order = (buyer_id: number, daysAgo: number, is_paid: boolean, ...goods: [ProductRow, number?][]) =>
    orders.add({
      club_id: 1, buyer_id, creator_id: daysAgo % 2 ? account.admin : account.cashier, note: '', is_paid, wallet_id: null,
      items: goods.map(([product, quantity = 1], i) => ({ id: i + 1, product_id: product.id, price: product.price!, quantity })),
      created_at: moment(onDay(-daysAgo, 9 + (buyer_id % 11), (daysAgo * 7) % 60)),
    })
  const job = (fields: Partial<WorkOrderRow>) =>
    workOrders.add({
      club_id: 1, order_id: null, status: 'pending', note: '', data: null, assignee_id: null, assigner_id: account.admin,
      created_at: moment(hoursFromNow(-30)), completed_at: null, ...fields,
    })
  // Takes time and assigner from the order. A completed job ends 40 hours after it; the completed
  // ones here belong to orders at least 6 days old, so that time lies in the past. `fields` come
  // last, so an explicit `completed_at` wins.
  const jobOf = ({ id, created_at, creator_id }: OrderRow, fields: Partial<WorkOrderRow>) => job({
    order_id: id, created_at, assigner_id: creator_id,
    ...(fields.status === 'completed' && { completed_at: moment(new Date(Date.parse(created_at) + 40 * 3_600_000)) }), ...fields,
  })

  const open = order(account.member, 1, false, [stringing], [strings[0]!])
  open.note = 'Do petka, molim'
  // `clients_string` is 0 because the order includes a string from the shop. The next order buys
  // the stringing alone, so there it is 1.
  jobOf(open, { assignee_id: account.trainer, note: open.note, data: { clients_string: 0, racquet: ownRacquet } })
  jobOf(order(account.member, 35, true, [stringing]), { assignee_id: account.trainer, status: 'completed', data: { clients_string: 1, racquet: ownRacquet } })
  order(account.member, 90, true, [balls, 3], [grip, 2], [strings[0]!])
  order(personId.parent, 3, false, [balls])
  jobOf(order(memberIds[7]!, 13, true, [old, 2]), { assignee_id: account.cashier, status: 'completed' })

  // Orders of a year and a half, the latest first. The first five are still pending.
  const stringCount = strings.length
  for (let i = 0; i < 45; i++) {
    // 7 and 30 have no common divisor, so the first 30 orders use 30 different positions in
    // `memberIds`.
    const buyer_id = memberIds[(i * 7) % 30]!
    // Three of five orders are for stringing; the limit turns order 42 into a purchase of goods.
    const isStringing = i % 5 < 3 && i < 42
    const bringsString = i % 4 === 1
    // The first six orders are 1 to 6 days old, then they come 11 days apart: order 6 is 16 days
    // old, order 44 is 434. Among the later ones, multiples of 11 are unpaid.
    const placed = order(
      buyer_id, i < 6 ? i + 1 : i * 11 - 50, i > 5 ? i % 11 > 0 : i % 2 > 0,
      ...(isStringing
        ? [[stringing] as [ProductRow], ...(bringsString ? [] : [[strings[i % stringCount]!] as [ProductRow]])]
        : [[i % 2 ? balls : grip, 1 + (i % 3)] as [ProductRow, number]]),
    )
    // Orders 9, 20, 31 and 42 get no work order.
    if (i % 11 === 9) continue
    // Orders 22 and 35 are cancelled, and order 4 is pending with nobody assigned. A stringing job
    // uses the buyer's own racket if `racquets` has one, falls back to `racquets[i]` for the first
    // three orders, and otherwise holds an empty object.
    jobOf(placed, {
      status: i < 5 ? 'pending' : i % 13 === 9 ? 'cancelled' : 'completed',
      assignee_id: i === 4 ? null : isStringing ? (i % 2 ? account.trainer : account.admin) : account.cashier,
      note: isStringing && i < 5 ? ['Treba za turnir u subotu', '', 'Kao prošli put'][i % 3]! : '',
      data: isStringing
        ? {
            clients_string: bringsString ? 1 : 0,
            racquet: racquets.find(racquet => racquet.player_id === buyer_id) ?? (i < 3 ? racquets[i]! : {}),
          }
        : null,
    })
  }

  // Jobs without an order: `order_id` stays null, and a completed one has to bring its own
  // `completed_at`.
  job({ assignee_id: account.member, note: 'Pomoći oko postavljanja mreža u subotu' })
  job({ assignee_id: account.cashier, note: 'Naručiti loptice' })
  job({ assignee_id: account.admin, note: 'Dogovoriti servis stroja za loptice', assigner_id: account.cashier })
  job({ assignee_id: account.trainer, note: 'Pregledati dječje rekete', status: 'completed', completed_at: moment(hoursFromNow(-5)) })
  job({ assignee_id: account.operator, note: 'Pripremiti ponudu za proljeće' })
  job({ assignee_id: account.support, note: 'Javiti novo radno vrijeme', status: 'cancelled', created_at: moment(onDay(-50)) })
}
