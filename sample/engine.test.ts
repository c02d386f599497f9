// @vitest-environment node
import { beforeEach, describe, expect, it } from 'vitest'
import { as } from './caller'
import {
  administrators, contains, flag, ids, number, onlyIf, picture, resource, show, showAll, signedInUsers, Table, text,
  type Resource, type Row,
} from './engine'
import { clearTables } from './engine/table'
import { seedAll } from './seed'
import { account } from './tables/accounts'

interface Shelf extends Row { name: string }
interface Book extends Row { shelf_id: number; title: string; pages: number; lent: boolean; cover: string | null; authors: number[] }

const shelves = new Table<Shelf>()
const books = new Table<Book>()
/**
 * The two resources refer to each other. Their written types spare TypeScript a circular
 * inference, and `bookResource` is read only when the include runs, after it has been defined.
 */
const shelfResource: Resource<Shelf> = resource({
  paths: ['shelf'],
  table: shelves,
  everyClub: true,
  include: { books: (shelf, call) => showAll(bookResource, books.where(book => book.shelf_id === shelf.id), call) },
})
/**
 * `fields` omits `shelf_id`, so a body can't move a book to another shelf. The second path
 * supplies the shelf instead.
 */
const bookResource: Resource<Book> = resource({
  paths: ['book', 'shelf/:shelf_id/book'],
  table: books,
  everyClub: true,
  filter: { title: contains(book => book.title), lent: onlyIf(book => book.lent) },
  include: { shelf: (book, call) => show(shelfResource, shelves.need(book.shelf_id), call) },
  may: { create: signedInUsers, update: signedInUsers, delete: administrators },
  fields: { title: text, pages: number, lent: flag, cover: picture(), authors: ids },
  required: ['title'],
  // A function gives each new book its own `authors` array.
  defaults: () => ({ shelf_id: 1, title: '', pages: 0, lent: false, cover: null, authors: [] }),
})

const member = as(account.member)
const titles = (rows: Book[]) => rows.map(row => row.title)

// The tests count on fixed ids: shelves 1 and 2, and books 1 to 45.
beforeEach(() => {
  seedAll()
  for (const name of ['Novels', 'Poems']) shelves.add({ name })
  for (let i = 1; i <= 45; i++) {
    // Shelf 2 gets books 41 to 45. Pages run through 101, 102 and 100, and the 22 even books are
    // lent.
    books.add({ shelf_id: i > 40 ? 2 : 1, title: `Book ${i}`, pages: 100 + (i % 3), lent: i % 2 === 0, cover: null, authors: [] })
  }
})

describe('lists', () => {
  // Columns: query, rows on the page, total, last page, first title. Without a query, the newest
  // book comes first and a page has 20 rows, so 45 books need 3 pages. Sorting by title must put
  // "Book 8" after "Book 7"; plain text order would start page 2 with "Book 16". "OOK 4" finds
  // Book 4 and Books 40 to 45, whatever the case. `lent=false`, an empty title and an unknown
  // filter leave the list as it is.
  it.each([
    ['', 20, 45, 3, 'Book 45'],
    ['?page=3', 5, 45, 3, 'Book 5'],
    ['?page=9', 0, 45, 3, undefined],
    ['?limit=7&page=2&sort=title', 7, 45, 7, 'Book 8'],
    ['?sort=pages,-id', 20, 45, 3, 'Book 45'],
    ['?sort=-pages,id', 20, 45, 3, 'Book 2'],
    ['?filter[title]=OOK%204&sort=id', 7, 7, 1, 'Book 4'],
    ['?filter[lent]=true&filter[title]=&sort=id', 20, 22, 2, 'Book 2'],
    ['?filter[lent]=false&filter[unknown]=x', 20, 45, 3, 'Book 45'],
    ['?filter[title]=none', 0, 0, 1, undefined],
  ])('return the matching rows for "%s"', async (query, rows, total, last_page, first) => {
    const { data } = await member(`GET v2/book${query}`)
    expect(data.data).toHaveLength(rows)
    expect(data.meta).toEqual({ total, last_page })
    expect(data.data[0]?.title).toBe(first)
  })

  it('return nested includes', async () => {
    const plain = await member('GET v2/book/45')
    expect(plain.data).not.toHaveProperty('shelf')
    const { data } = await member('GET v2/book/45?include=shelf.books.shelf')
    expect(titles(data.shelf.books)).toContain('Book 41')
    // The include path ends at this shelf, so it must not contain `books` again.
    expect(data.shelf.books[0].shelf).toEqual({ id: 2, name: 'Poems' })
  })

  it('below a parent contain only its rows', async () => {
    expect((await member('GET v2/shelf/2/book')).data.meta.total).toBe(5)
    expect((await member('GET v2/shelf/2/book/41')).status).toBe(200)
    // Book 1 exists, but on shelf 1.
    expect((await member('GET v2/shelf/2/book/1')).status).toBe(404)
    // A missing parent gives 404, not an empty list.
    expect((await member('GET v2/shelf/3/book')).status).toBe(404)
  })
})

describe('writes', () => {
  it('create a row below a parent, and fail without required fields', async () => {
    // Text and 1 are converted to the types of the fields. The `id` and `shelf_id` of the body
    // must have no effect: the table gives 46, the path gives shelf 2.
    const { data } = await member('POST v2/shelf/2/book', { json: { title: 'New', pages: '12.5', lent: 1, id: 7, shelf_id: 1 } })
    expect(data).toMatchObject({ id: 46, shelf_id: 2, title: 'New', pages: 12.5, lent: true })
    // A title of spaces counts as missing.
    expect(await member('POST v2/book', { json: { title: ' ' } })).toMatchObject({ status: 422, data: { errors: { title: [expect.any(String)] } } })
    // 45 books and the first new one: the rejected request must leave no row.
    expect(books.rows).toHaveLength(46)
  })

  it('return errors in the language of the client', async () => {
    const reasons = await Promise.all(['en', 'hr'].map(async language => {
      const { data } = await member('POST v2/book', { json: { title: '' }, headers: { 'X-Language': language } })
      return data.errors.title[0]
    }))
    // Promise.all keeps the order of the languages, so English comes first.
    expect(reasons).toEqual(['This is missing.', 'Ovaj podatak nedostaje.'])
  })

  it('accept an update as a form with "_method", and keep the other fields', async () => {
    // The numeric keys become a list of records, of which the `ids` field keeps the ids: [3, 4].
    const form = { _method: 'PUT', title: 'Form', lent: 'true', 'authors[0][id]': '3', 'authors[1][id]': '4' }
    const { data } = await member('POST v2/book/1', { form })
    // `pages` was not sent and stays at 100 + 1 % 3 = 101.
    expect(data).toMatchObject({ id: 1, title: 'Form', lent: true, pages: 101, authors: [3, 4] })
    // A new list replaces the old one; the authors are not added to 3 and 4.
    expect((await member('POST v2/book/1', { form: { _method: 'PUT', 'authors[]': '5' } })).data.authors).toEqual([5])
  })

  it('keep, replace and remove pictures', async () => {
    const dataUrl = `data:image/png;base64,${Buffer.from('picture').toString('base64')}`
    // An error response has no `cover`, so `save` then returns undefined, while a removed picture
    // gives null.
    const save = async (json: object) => (await member('PUT v2/book/1', { json })).data.cover
    const first = (await member('POST v2/book', { json: { title: 'With cover', cover: dataUrl } })).data.cover
    expect(first).toMatch(/^http:\/\/localhost\/images\/.+\.png$/)
    const second = await save({ new_image: dataUrl })
    // An empty `new_image` keeps the picture as long as `cover` still holds its address. With both
    // null, it is removed.
    expect(await save({ new_image: null, cover: second })).toBe(second)
    expect(await save({ title: 'Same' })).toBe(second)
    expect(await save({ new_image: null, cover: null })).toBeNull()
    // The type in the data URL is no picture, so the request must fail.
    expect(await save({ new_image: 'data:text/html;base64,AAAA' })).toBeUndefined()
  })

  // The order matters: the refused requests must leave the book in place for the administrator,
  // whose second request then finds nothing.
  it('delete a row only for users with the right to do so', async () => {
    expect((await as()('DELETE v2/book/1')).status).toBe(401)
    expect((await member('DELETE v2/book/1')).status).toBe(403)
    expect((await as(account.admin)('DELETE v2/book/1')).status).toBe(204)
    expect((await as(account.admin)('DELETE v2/book/1')).status).toBe(404)
  })
})

// Reads the users, empties and refills the tables, and compares. A random or running value in
// these users that differs between two seedings would make it fail.
it('the seed data is the same at every start', async () => {
  const people = async () => (await as(account.operator)('GET v2/user?limit=200')).data
  const before = await people()
  clearTables()
  seedAll()
  expect(await people()).toEqual(before)
})
