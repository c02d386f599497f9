/*
 * Serves a club's news, and the classified ads with their comments, which are shared by all clubs.
 * Each row records its author from the signed-in user, and that author decides over later changes.
 * New articles and comments are saved first and announced afterwards, since the announcements use
 * the saved row.
 */
import { moment } from '../clock'
import { administrators, anyOf, numberOrNull, oneOf, picture, resource, signedInUsers, text } from '../engine'
import { notify } from '../notify'
import { person, phoneFor } from '../people'
import { publish } from '../realtime'
import { users } from '../tables/accounts'
import { adComments, ads, news, type AdCommentRow, type AdRow, type NewsRow } from '../tables/community'

/**
 * Leaves out applicants and blocked users, whose status has another type.
 */
const membersOf = (clubId: number) => users.where(user => user.club_status[clubId]?.type === 'member').map(({ id }) => id)

resource<NewsRow>({
  paths: ['news'],
  table: news,
  show: ({ author_id, ...article }) => ({ ...article, author: person(author_id) }),
  fields: { title: text, content: text, image: picture() },
  required: ['title'],
  defaults: call => ({ club_id: call.clubId, title: '', content: '', image: null, author_id: call.me.id, created_at: moment() }),
  may: {
    create: administrators,
    // Administrators can create news, but only the author of an article can change or delete it.
    update: (article, call) => call.isMe(article.author_id),
    delete: (article, call) => call.isMe(article.author_id),
  },
  create(save, call) {
    const article = save()
    // Sent only if `notif` is exactly `true`; 1 or "true" doesn't count. The link needs the id of
    // the saved article.
    if (call.body.notif === true) notify('NewNews', membersOf(article.club_id), { message: article.title, link: `/news/${article.id}`, from: call.me.id, club: article.club_id })
    return article
  },
})

resource<AdRow>({
  paths: ['classified'],
  table: ads,
  show({ user_id, ...ad }, call) {
    // `phoneFor` needs the whole user row and the call, as the phone number shown depends on both.
    const owner = users.need(user_id)
    return { ...ad, user: { ...person(user_id), phone: phoneFor(call, owner), link: `/player/${user_id}` } }
  },
  everyClub: true,
  filter: { category: anyOf(ad => ad.category), user_id: anyOf(ad => ad.user_id) },
  fields: { title: text, description: text, price: numberOrNull, category: oneOf('all', 'racket', 'bags', 'other'), image: picture() },
  required: ['title'],
  check: ad => (ad.description.length > 500 ? { description: [{ hr: 'Najviše 500 znakova.', en: 'At most 500 characters.' }] } : {}),
  defaults: call => ({
    club_id: call.clubId, title: '', description: '', price: null, category: 'all', image: null, user_id: call.me.id, created_at: moment(),
  }),
  may: {
    create: signedInUsers,
    update: (ad, call) => call.isMe(ad.user_id),
    // Unlike news, an ad can also be deleted by administrators, though only its owner can edit it.
    delete: (ad, call) => call.isMe(ad.user_id) || administrators(ad, call),
  },
})

const showComment = ({ id, message, user_id, created_at }: AdCommentRow) =>
  ({ id, message, player: person(user_id), player_id: user_id, created_at })

resource<AdCommentRow>({
  paths: ['classified/:classified_id/comment'],
  table: adComments,
  show: showComment,
  everyClub: true,
  unpaged: true,
  order: 'id',
  fields: { message: text },
  required: ['message'],
  defaults: call => ({ classified_id: 0, user_id: call.me.id, message: '', created_at: moment() }),
  may: { create: signedInUsers },
  create(save, call) {
    const comment = save()
    const ad = ads.need(comment.classified_id)
    // Sends the comment in the same form as the list does, so open pages can append it as it is.
    // The owner of the ad is notified separately, even without a subscription to the channel.
    publish(`classified.${ad.id}`, 'ClassifiedCommentAdded', { comment: showComment(comment) })
    notify('NewClassifiedComment', [ad.user_id], { message: comment.message, link: `/classified/${ad.id}`, from: call.me.id })
    return comment
  },
})
