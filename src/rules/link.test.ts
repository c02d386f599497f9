import { expect, it } from 'vitest'
import { linkTo } from './link'

it.each([
  ['info@klub.hr', 'mailto:info@klub.hr'],
  [' www.klub.hr', 'https://www.klub.hr'],
  ['video.example/@klub', 'https://video.example/@klub'],
  ['http://klub.hr', 'http://klub.hr'],
  ['/news/3', '/news/3'],
  ['', ''],
])('the link for "%s" is "%s"', (typed, link) => expect(linkTo(typed)).toBe(link))
