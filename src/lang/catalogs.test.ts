/*
 * Checks the translation files against each other and the functions that read them or add to them.
 * The Croatian catalog is the reference for keys and placeholders, the English one for texts that
 * may stay untranslated. The later groups call `t`, `browserLocale` and the key functions of the
 * text script with real catalog entries or small examples.
 */
import { describe, expect, it } from 'vitest'
import { deriveKey, keyFor } from '../../scripts/text.mjs'
import { browserLocale, t } from '@/app/i18n'

const files = import.meta.glob<Record<string, string>>('./*.json', { eager: true, import: 'default' })
const croatian = files['./hr-HR.json']!
/**
 * Sorted, because a translation may move its placeholders: "{b} {a}" and "{a} {b}" both give
 * "{a},{b}". A repeated placeholder counts each time.
 */
const placeholders = (text: string) => (text.match(/\{\w+\}/g) ?? []).sort().join()

describe('the catalogs', () => {
  it.each(Object.entries(files))('%s has all keys in the same order, with the same placeholders and no empty texts', (_, catalog) => {
    // The order matters too: the built catalogs store texts without keys and match them by
    // position.
    expect(Object.keys(catalog)).toEqual(Object.keys(croatian))
    // The second condition reports an empty text under an ordinary key, but also a filled one
    // under `datepicker.daysLong.`, where texts must be empty.
    const faults = Object.entries(catalog).filter(([key, text]) =>
      placeholders(text) !== placeholders(croatian[key]!) || !text !== key.startsWith('datepicker.daysLong.'))
    expect(faults).toEqual([])
  })

  // The Serbian texts are in Cyrillic, although the file name says Latin.
  it.each(['sr-Latn', 'mk-MK'])('%s is in Cyrillic, except for texts that are the same in English', code => {
    // Placeholders are cut out first, since a name such as {total} would count as Latin text.
    // Fewer than three Latin letters in a row are accepted.
    const latin = Object.entries(files[`./${code}.json`]!).filter(([key, text]) =>
      !/\p{Script=Cyrillic}/u.test(text) && /[a-z]{3}/i.test(text.replace(/\{\w+\}/g, '')) && text !== files['./en-US.json']![key])
    expect(latin).toEqual([])
  })

  it('exist for nine languages', () => expect(Object.keys(files)).toHaveLength(9))
})

describe('a text', () => {
  it('is returned exactly as in the catalog of the locale', () => {
    expect(t('da', null, 'en')).toBe('Yes')
    expect(t('', null, 'en')).toBe('')
    // An unknown key comes back untouched, even where it looks like it has a placeholder.
    expect(t('no such {key}', { key: 1 }, 'en')).toBe('no such {key}')
    expect(t('možete razmijenjivati poruke', null, 'hr')).toMatch(/^ /)
  })

  it('gets its parameters: missing ones are empty, unknown ones are ignored', () => {
    expect(t('ukupnoMeeva3', { total: 3, other: 'x' }, 'hr')).toBe('Ukupno mečeva: 3')
    expect(t('ukupnoMeeva3', {}, 'hr')).toBe('Ukupno mečeva: ')
    // Without a parameter object nothing is replaced, whereas `{}` empties the placeholder.
    expect(t('ukupnoMeeva3', undefined, 'hr')).toBe('Ukupno mečeva: {total}')
  })
})

it.each([
  [['de-AT', 'en'], 'de'],
  [['ja', 'FR-ca', 'it'], 'fr'],
  [['ja'], undefined],
])('a browser that prefers %j starts in %s', (preferred, code) => expect(browserLocale(preferred)).toBe(code))

describe('a new text gets its key', () => {
  // Letters with diacritics are dropped, not transliterated: "Želite" gives "elite". A hyphen
  // joins its two halves, and a text that leaves nothing becomes "key".
  it.each([
    ['Želite li upisati tie-break?', 'eliteLiUpisatiTiebreak'],
    ['ATP Masters 1000', 'atpMasters1000'],
    ['FOTOGRAFIJA (*nije obvezno)', 'fotografijaNijeObvezno'],
    ['{item}. ---------', 'key'],
    ['Ako želite rezervirati terene morate se prijaviti u klub', 'akoEliteRezerviratiTereneMorateSePrijavitiUKlub'],
  ])('%s → %s', (text, key) => expect(deriveKey(text)).toBe(key))

  it('an existing text keeps its key; a key that another text has gets a number', () => {
    const catalog = { bodova: '{score} bodova', bodova2: '{round} bodova', Tereni: 'Tereni' }
    // "Bodova" derives `bodova`, but that key and `bodova2` hold other texts, so 3 is the first
    // free number.
    expect(keyFor('Bodova', catalog)).toBe('bodova3')
    expect(keyFor('Tereni', catalog)).toBe('Tereni')
  })
})
