/*
 * Pins down what the models send to the back end and how they read its answers. The first group
 * compares the addresses that queries build and the shapes of list responses; the second follows
 * records through saving, uploading, detaching and deleting. Requests are replaced by spies on
 * `http`, so the assertions see the exact method, path and body.
 */
import { beforeEach, describe, expect, it, vi, type MockInstance } from 'vitest'
import { http } from '@/app/http'
import { BaseModel } from './BaseModel'

class League extends BaseModel {
  static resource = 'league'
}

class Game extends BaseModel {
  static resource = 'game'
}

/**
 * A list of pairs, not an object, so that the order of the fields and repeated names such as
 * `list[]` are compared too.
 */
const form = (data: unknown) => [...(data as FormData).entries()]

describe('a query', () => {
  // Values are percent-encoded one by one: the `&` in "Ž & co" becomes %26 and can't start another
  // parameter, while commas and the brackets of keys stay as they are.
  it.each([
    ['no parameters', () => League.query(), 'v2/league'],
    ['parameters in a fixed order, independent of the calls', () =>
      League.query().limit(3).where('club', 12).whereIn('status', ['3', '4']).page(2).orderBy('-start_date', 'name').include('players', 'groups.games'),
    'v2/league?include=players,groups.games&filter[club]=12&filter[status]=3,4&sort=-start_date,name&page=2&limit=3'],
    ['the last of two filters with the same key', () => League.where('name', 'a').where('name', 'Ž & co, d.o.o.'), 'v2/league?filter[name]=%C5%BD%20%26%20co,%20d.o.o.'],
    ['booleans and null', () => League.where('is_active', true).where(['a', 'b'], null), 'v2/league?filter[is_active]=true&filter[a][b]='],
    ['extra parameters last', () => League.query().params({ latitude: 45.8, near: { city: 'x' }, ids: [1, 2] }).orderBy('distance'),
      'v2/league?sort=distance&latitude=45.8&near[city]=x&ids=1,2'],
    ['a path below another record', () => new League({ id: 5 }).related(Game).where('not_played', true), 'v2/league/5/game?filter[not_played]=true'],
    ['an action', () => League.query().custom(new League({ id: 5 }), '/clear'), 'v2/league/5/clear'],
  ])('writes %s', (_, query, url) => expect(query().url()).toBe(url))

  it('refuses invalid filters, page numbers and parents', () => {
    // `as never` gets the wrong type past the compiler, so that the check at run time is what
    // throws.
    expect(() => League.where('club', undefined as never)).toThrow()
    expect(() => League.where('club', [1] as never)).toThrow()
    expect(() => League.query().page(1.5)).toThrow()
    // A parent without an id would leave a gap in the path: v2/league/game instead of
    // v2/league/5/game.
    expect(() => new Game().for(new League())).toThrow()
  })

  it('returns paged lists, plain arrays and single records in the same form', async () => {
    const get = vi.spyOn(http, 'get')
    get.mockResolvedValueOnce({ data: { data: [{ id: 1 }], meta: { total: 41, last_page: 3 } } })
    expect(await League.query().get()).toMatchObject({ data: [{ id: 1 }], meta: { total: 41, last_page: 3 } })
    get.mockResolvedValueOnce({ data: [{ id: 1 }, { id: 2 }] })
    // A plain array has no paging data, so its length becomes the total and it counts as one page.
    expect((await League.query().get()).meta).toEqual({ total: 2, last_page: 1 })
    get.mockResolvedValueOnce({ data: { id: 7 } })
    expect(await League.query().all()).toEqual([new League({ id: 7 })])
  })
})

describe('a record', () => {
  let request: MockInstance<typeof http.request>
  beforeEach(() => {
    // Only `save` goes through `http.request`. `saveForm`, `detach` and `delete` use `post` and
    // `delete`, so their tests need spies of their own.
    request = vi.spyOn(http, 'request').mockResolvedValue({ data: { id: 9 } })
  })

  it('is created without an id and updated with one; all fields are sent, and the record doesn’t change', async () => {
    const league = new League({ id: 0, name: 'A', players: [{ id: 1 }] })
    // The id 0 counts as new, hence POST without an id in the path. The result is built from the
    // response alone, so `name` is absent.
    expect(await league.save()).toEqual(new League({ id: 9 }))
    expect(request).toHaveBeenCalledWith({ method: 'post', url: 'v2/league', data: { id: 0, name: 'A', players: [{ id: 1 }] } })
    expect(league.id).toBe(0)
    await new Game({ id: 3 }).for(new League({ id: 5 })).save()
    expect(request).toHaveBeenLastCalledWith({ method: 'put', url: 'v2/league/5/game/3', data: { id: 3 } })
  })

  it('is sent as a form if a field contains a file', async () => {
    const file = new File(['x'], 'x.pdf')
    await new Game({ title: 'A', file, list: [1, 2], nested: { a: null } }).save()
    // List items repeat the key `list[]`, and null is sent as an empty string because a form has
    // no null.
    expect(form(request.mock.lastCall![0].data)).toEqual([['title', 'A'], ['file', file], ['list[]', '1'], ['list[]', '2'], ['nested[a]', '']])
    await new Game({ nested: { deep: { file } } }).save()
    // Only a field's own value and the items of a list are searched for files. One inside a nested
    // object goes unnoticed, and the body stays a plain object.
    expect(request.mock.lastCall![0].data).not.toBeInstanceOf(FormData)
  })

  it('is sent by `saveForm` as a form with the field `_method`, without the link of the old file', async () => {
    class Photo extends BaseModel {
      static resource = 'photo'
      hasFiles() {
        return ['image']
      }
    }
    const post = vi.spyOn(http, 'post').mockResolvedValue({ data: { image: 'new' } })
    const photo = await new Photo({ id: 4, image: 'https://old', on: true, players: [{ id: 1 }] }).saveForm()
    expect(post.mock.lastCall![0]).toBe('v2/photo/4')
    // `image` holds a link and no file, so it is emptied. Unlike in `save`, list items are
    // numbered: `players[0][id]`.
    expect(form(post.mock.lastCall![1])).toEqual([['_method', 'PUT'], ['id', '4'], ['image', ''], ['on', 'true'], ['players[0][id]', '1']])
    // The response has no id, yet 4 remains, because `saveForm` merges the response into the same
    // record.
    expect(photo).toMatchObject({ id: 4, image: 'new' })
  })

  it('is removed from a collection by `detach`, which sends the role that it has there', async () => {
    const remove = vi.spyOn(http, 'delete').mockResolvedValue({})
    await new Game({ id: 3 }).for(new League({ id: 5 })).detach('player')
    expect(remove).toHaveBeenCalledWith('v2/league/5/game/3', { data: { id: 3, player: true } })
    // The missing id is detected before a request is made; as `delete` is async, the error arrives
    // as a rejection.
    await expect(new Game().delete()).rejects.toThrow()
  })
})
