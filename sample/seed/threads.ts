/*
 * Writes conversations for the account `member`: a long direct chat, group threads, one thread
 * without messages, and the talk in a training group's thread. `addMessage` stores a message and
 * moves the thread's `updated_at` to its time, so the messages of a thread have to be added from
 * oldest to newest. `proposedSlots` builds the slot lists that a message can carry instead of
 * text. The training group and its thread must already exist when `seedThreads` runs.
 */
import { hoursFromNow, moment, onDay } from '../clock'
import { account } from '../tables/accounts'
import { surfaces } from '../tables/clubs'
import { courts } from '../tables/courts'
import { trainingGroups } from '../tables/school'
import { messages, threads, type ThreadRow } from '../tables/threads'
import { personId } from './accounts'
import { court } from './courts'
import { group } from './school'

/** Proposed slots on one court and day, in the client's format. */
export function proposedSlots(courtId: number, days: number, ...times: number[]) {
  const { id, name, reservation_duration, surface_id } = courts.need(courtId)
  return times.map(time => ({
    id: 0,
    time,
    price: 7,
    players: [],
    type: 'players',
    court: { id, name, reservation_duration },
    surface: surfaces.get(surface_id),
    date: onDay(days).toISOString(),
  }))
}

/**
 * Plain text, a picture with a caption, or lists of slots, with one list for each court and day.
 */
type Content = string | { picture: string; caption: string } | ReturnType<typeof proposedSlots>[]

export function addMessage(thread: ThreadRow, user_id: number, hoursAgo: number, content: Content) {
  const created_at = moment(hoursFromNow(-hoursAgo))
  // The shape of the content decides the type. What is neither a string nor an array has to be a
  // picture, so a new kind of object would need its own test.
  const fields = typeof content === 'string'
    ? { message: content, multimedia_type: '' as const, multimedia: '' }
    : Array.isArray(content)
      ? { message: content, multimedia_type: 'terms' as const, multimedia: '' }
      : { message: content.caption, multimedia_type: 'image' as const, multimedia: content.picture }
  messages.add({ thread_id: thread.id, user_id, created_at, ...fields })
  thread.updated_at = created_at
}

const chat = [
  'Ej, jesi za meč ovaj tjedan?', 'Može, ali tek navečer.', 'Super, ja sam slobodan poslije šest.', 'Zemlja ili dvorana?', 'Ako ne pada, zemlja.',
  'Dogovoreno. Nosim nove loptice.', 'Prošli put si servirao kao iz topa.', 'Bio je to samo dobar dan :)', 'Kako rame?', 'Bolje, hvala. Vježbe pomažu.',
  'Jesi vidio novi raspored lige?', 'Jesam, igramo u istoj skupini.', 'Znači, uskoro ozbiljno.', 'Taj put nema milosti.', 'Vidimo se na terenu.',
  'Kasnim pet minuta, parkiram.', 'Nema problema, zagrijavam se.', 'Hvala na meču!', 'Hvala tebi, treći set je bio odličan.', 'Revanš sljedeći tjedan?',
]

function seedDirect() {
  const friend = 28
  const thread = threads.add({ title: '', members: [account.member, friend], updated_at: moment() })
  const picture = '/images/pair/6/30.svg'
  // Runs from 400 down to 50 hours ago. The 20 lines start again at i = 20, and as 20 is even,
  // each line keeps its speaker.
  for (let i = 0; i < 36; i++) addMessage(thread, i % 2 ? account.member : friend, 400 - i * 10, chat[i % chat.length]!)
  addMessage(thread, friend, 30, { picture, caption: 'Slika s turnira parova' })
  addMessage(thread, account.member, 29, { picture: '/images/logo/TJ/1b6e4b.svg', caption: '' })
  // `seedNotifications` needs a proposal that was not sent by `member`, which this one provides.
  addMessage(thread, friend, 8, [
    proposedSlots(court.clay, 1, 2100),
    proposedSlots(court.clay, 2, 1800),
    proposedSlots(court.hard, 3, 1800, 1850),
  ])
  addMessage(thread, account.member, 2, [proposedSlots(court.indoor, 2, 1900, 1950)])
}

export function seedThreads() {
  seedDirect()
  // The `updated_at` given here lasts until the first message. The thread with `organiser` gets
  // none and remains 12 days old.
  const open = (title: string, members: number[], daysAgo: number) =>
    threads.add({ title, members: [account.member, ...members], updated_at: moment(onDay(-daysAgo)) })

  const three = open('Subotnji dubl', [30, 45], 6)
  addMessage(three, 30, 60, 'Tko nam je četvrti u subotu?')
  addMessage(three, 45, 52, 'Pitat ću Inu.')
  addMessage(three, account.member, 51, 'Ja rezerviram teren.')

  const five = open('', [31, 35, 41, personId.inManyClubs], 9)
  addMessage(five, 35, 100, 'Dijelimo li prijevoz na turnir u Osijeku?')
  addMessage(five, 41, 98, 'Imam mjesta za troje.')

  open('', [account.organiser], 12)

  const { thread_id, trainers, pupils } = trainingGroups.need(group.a)
  const school = threads.need(thread_id)
  const parents = ['Trening je danas u dvorani.', 'Hvala na obavijesti!', 'Ponesite bočicu vode.', 'Dolazimo deset minuta ranije.', 'Odlično ste danas radili!']
  // Odd messages come from the pupils at positions 1 and 3. This group has two trainers, so for
  // even `i` the index is 0 and the first trainer writes each time.
  for (const [i, text] of parents.entries()) addMessage(school, i % 2 ? pupils[i]! : trainers[i % trainers.length]!, 200 - i * 30, text)
}
