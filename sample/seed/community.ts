/*
 * Gives club 1 its sample news and classified ads, with one ad that has a conversation below it.
 * Both halves work the same way: a small local helper fills in a complete row, and each call
 * states only what differs from those defaults. Authors and sellers are ids from the account seed,
 * so the accounts must exist first. Dates count back from today, which keeps the content recent
 * whenever the data is rebuilt.
 */
import { hoursFromNow, moment, onDay } from '../clock'
import { account } from '../tables/accounts'
import { adComments, ads, news, type AdRow, type NewsRow } from '../tables/community'
import { memberIds, personId } from './accounts'

function seedNews() {
  // `fields` is spread last, so a call can replace the defaults above it, such as the missing
  // image or the organiser as author. News from `daysAgo` days back is stamped at 9 o'clock.
  const publish = (daysAgo: number, title: string, content: string, fields: Partial<NewsRow> = {}) =>
    news.add({ club_id: 1, title, content, image: null, author_id: account.organiser, created_at: moment(onDay(-daysAgo, 9)), ...fields })

  publish(40, 'Hvala svima na radnoj akciji',
    '<p>Trideset članova, dvije kosilice i jedan kotao graha: tereni su kao novi. Hvala svima koji su došli!</p>')
  publish(26, 'Ljestvica ima novog vođu', '<p>Nakon osamnaest mjeseci na vrhu je novo ime. Čestitamo, i čekamo uzvrat.</p>', {
    image: '/images/scene/ranks.svg', author_id: personId.withoutName,
  })
  publish(15, 'Novi raspored škole tenisa',
    `<h2>Što se mijenja</h2><p>Od ponedjeljka treniramo u <strong>dvorani</strong>:</p><ul><li>mlađa skupina u 17 sati</li><li>starija skupina u 18:30</li></ul>
     <p>Ponesite obuću za unutarnje terene. <a href="https://www.example.com/skola">Cijeli raspored</a></p><p><img src="/images/scene/trainer.svg" alt="Trening u dvorani"></p>`,
    { image: '/images/scene/school.svg' })
  publish(6, 'Krov nad terenom 3 je popravljen',
    '<p>Majstori su završili dan ranije. Teren 3 može se ponovno rezervirati, i kad pada.</p>', { image: '/images/scene/courts.svg' })
  publish(1, 'Klupska večera u petak',
    '<p>Vidimo se u petak u 20 sati u klupskoj kući. Prijavite se na recepciji do srijede.</p><p><em>Svira bend naših veterana.</em></p>',
    { image: '/images/scene/club.svg', author_id: account.admin })
}

function seedAds() {
  // An ad without a `price` keeps null, which differs from a price of 0. The category falls back
  // to 'other', as it does for the ball bucket below.
  const offer = (daysAgo: number, user_id: number, title: string, fields: Partial<AdRow> = {}) =>
    ads.add({ club_id: 1, title, description: '', price: null, category: 'other', image: null, user_id, created_at: moment(onDay(-daysAgo, 17)), ...fields })

  offer(33, personId.withoutPhone, 'Dječji reket 23"', { price: 15, category: 'racket', description: 'Mali je prerastao, reket je kao nov.', image: '/images/goods/racket/2.svg' })
  offer(24, memberIds[20]!, 'Tražim partnera za jutarnje termine', { category: 'all', description: 'Radnim danom prije posla, razina srednja.' })
  offer(18, account.member, 'Torba za šest reketa', { price: 35, category: 'bags', description: 'Jedan patent zapinje, inače sve ispravno.', image: '/images/goods/bag/1.svg' })
  offer(12, memberIds[24]!, 'Kanta s 40 loptica za trening', { price: 12.5, description: 'Lopte su odigrane, ali za servis su odlične.', image: '/images/goods/balls/1.svg' })
  offer(7, memberIds[31]!, 'Ruksak s pretincem za reket', { category: 'bags', description: 'Cijena po dogovoru.', image: '/images/goods/bag/3.svg' })
  // The new row is kept because the comments below need its `id`, and its `user_id` for the
  // seller's replies.
  const discussed = offer(3, memberIds[16]!, 'Reket 300 g, ručka 3', {
    price: 80, category: 'racket', image: '/images/goods/racket/1.svg',
    description: 'Igran jednu sezonu, nova žica. Može se probati na terenu, uvijek sam tu utorkom navečer.',
  })
  offer(1, account.member, 'Dva reketa, isti par', { price: 120, category: 'racket', description: 'Prodajem zajedno, jer prelazim na drugi model.', image: '/images/goods/racket/3.svg' })

  const talk: [user: number, message: string][] = [
    [account.member, 'Je li ručka originalna?'], [discussed.user_id, 'Je, samo je grip nov.'], [memberIds[40]!, 'Može li 70?'],
    [discussed.user_id, 'Može 75 i žica uz njega.'], [account.member, 'Dolazim probati u utorak.'],
  ]
  // The position sets the time: comments are 40, 33, 26, 19 and 12 hours old. The ad was placed at
  // 17 o'clock three days ago, at least 55 hours back, so even the first comment is younger than
  // the ad. A sixth entry would still lie in the past, 5 hours ago.
  for (const [i, [user_id, message]] of talk.entries()) {
    adComments.add({ classified_id: discussed.id, user_id, message, created_at: moment(hoursFromNow(-40 + 7 * i)) })
  }
}

export function seedCommunity() {
  seedNews()
  seedAds()
}
