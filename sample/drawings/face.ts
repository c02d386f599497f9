/**
 * Builds an SVG portrait as a string from three texts: gender, age and seed. The seed becomes a
 * number that selects skin, hair, shirt and background from the lists here, so nothing is random
 * or stored. Age narrows the choice: it decides on grey hair, beards, glasses and the style
 * without a fringe. The length and order of the lists are part of the result: one more entry gives
 * existing seeds other faces.
 */
const skins = ['#f6d3b8', '#eebd9b', '#e0a57e', '#f2c9a8', '#c98e66', '#f8dcc8']
/**
 * These must be spelled exactly as in `skins`, because drawFace finds them by comparing strings.
 */
const darkSkins = ['#e0a57e', '#c98e66']
const hairs = ['#2d211c', '#4a3225', '#7a4e2d', '#b98546', '#1d1a1f', '#93401f', '#d6ad6b']
const darkHairs = ['#2d211c', '#1d1a1f', '#3a2820']
const greys = ['#9a9ba1', '#c6c8cc', '#7e7f86']
const grounds = ['#cfe6f7', '#d8ecd6', '#f8e3c4', '#f4d6d0', '#dcd9f2', '#d3ecec', '#f3e9b9']
const shirts = ['#ffffff', '#1b6e4b', '#14497c', '#c2452d', '#20242b', '#f2b632', '#4f7fc0']

const beard = (hair: string) => `<path fill="${hair}" d="M62 92c4 8 14 9 22 6 10-3 22-3 32 0 8 3 18 2 22-6 1 30-14 50-38 50S61 122 62 92Z"/>`
/**
 * The lenses share their centres with the eyes in drawFace, so both must move together.
 */
const glasses = '<g fill="none" stroke="#2b2f38" stroke-width="3"><circle cx="84" cy="92" r="11"/><circle cx="116" cy="92" r="11"/><path d="M95 91h10M73 90l-10-3M127 90l10-3"/></g>'

/** Hairstyles: the hair behind the head, and the fringe. */
const women = [
  ['<path d="M50 92c0-38 20-58 50-58s50 20 50 58c0 30 6 46 2 66H48c-4-20 2-36 2-66Z"/>', '<path d="M60 88c2-28 18-40 42-40 22 0 36 14 38 40-16-4-30-14-38-28-8 14-24 24-42 28Z"/>'],
  ['<circle cx="100" cy="34" r="17"/><path d="M56 92c0-34 18-52 44-52s44 18 44 52c0 8-1 14-3 20H59c-2-6-3-12-3-20Z"/>', '<path d="M60 86c4-26 18-36 40-36s36 10 40 36c-10-16-24-22-40-22s-30 6-40 22Z"/>'],
  ['<path d="M52 90c0-36 20-54 48-54s48 18 48 54c0 18-2 28-8 38H60c-6-10-8-20-8-38Z"/>', '<path d="M60 90c0-26 16-42 40-42s40 16 40 42c-4-8-8-14-12-16-20 2-46 0-56-4-6 4-10 12-12 20Z"/>'],
  ['<path d="M56 92c0-34 18-52 44-52 34 0 46 22 44 50 14 8 20 34 10 62-12-8-18-24-18-42H60c-3-6-4-12-4-18Z"/>', '<path d="M60 88c0-24 16-38 42-38 22 0 36 14 38 38-8-14-22-24-46-26-10 10-22 18-34 26Z"/>'],
]
/**
 * The empty fringe of the third style is what drawFace looks for to leave this style out under 30.
 */
const men = [
  ['<path d="M58 90c-2-32 14-52 42-52s44 20 42 52Z"/>', '<path d="M60 86c0-8 2-16 6-22 16 4 46 4 68 0 4 6 6 14 6 22l4-18c0-22-18-34-44-34S56 46 56 68Z"/>'],
  ['<path d="M58 88c-2-30 14-48 42-48s44 18 42 48Z"/>', '<path d="M60 86c2-10 6-18 12-24 12 4 34 0 46-10 12 6 20 18 22 34l3-14c2-26-16-42-41-42-30 0-46 18-45 42Z"/>'],
  ['<path d="M59 88c0-8 1-12 2-18h78c1 6 2 10 2 18Z"/>', ''],
  ['<path d="M54 92c-4-36 16-58 48-58 30 0 48 20 44 58Z"/>', '<path d="M60 88c4-12 8-18 16-22 4 4 8 4 12 0 6 4 12 4 16-1 6 5 12 4 16 0 10 4 16 12 20 23 8-30-8-54-40-54S52 58 60 88Z"/>'],
]

/** Draws a portrait. The same seed gives the same face. */
export function drawFace(gender = 'M', age = '30', seed = '0') {
  const number = Number(seed) || 0
  const years = Number(age) || 30
  // The added seventh keeps the lists of seven colours from repeating every seven seeds. Seed 10
  // with step 5 gives (50 + 1) % 6 = 3, the skin #f2c9a8. The seed must be a whole number from 0,
  // or the index misses the list.
  const pick = <T>(list: T[], step: number) => list[(number * step + Math.floor(number / 7)) % list.length]!
  const skin = pick(skins, 5)
  const hair = years > 55 ? pick(greys, 2) : pick(darkSkins.includes(skin) ? darkHairs : hairs, 3)
  // Under 30, three styles remain and `number * 3` adds nothing to the index, so seeds 0 to 6
  // share a style.
  const [behind, before] = pick(gender === 'F' ? women : years < 30 ? men.filter(([, fringe]) => fringe) : men, 3)
  const shirt = pick(shirts, 4)
  const bearded = gender === 'M' && years > 24 && number % 3 === 0
  // Later shapes cover earlier ones: the beard lies over the face but under the mouth, and the
  // glasses come last, around the eyes.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200">
<path fill="${pick(grounds, 2)}" d="M0 0h200v200H0Z"/>
<g fill="${hair}">${behind}</g>
<path fill="${shirt}" d="M22 200c2-34 28-48 78-48s76 14 78 48Z"/>
<path fill="${skin}" d="M82 122h36v30c0 10-8 18-18 18s-18-8-18-18Z"/>
<path fill="#0002" d="M82 134c10 8 26 8 36 0v6c-10 10-26 10-36 0Z"/>
<path fill="${skin}" d="M60 86c0-26 16-40 40-40s40 14 40 40c0 34-16 56-40 56S60 120 60 86Z"/>
<circle fill="${skin}" cx="59" cy="96" r="8"/><circle fill="${skin}" cx="141" cy="96" r="8"/>
${bearded ? beard(hair) : ''}
<g fill="${hair}" stroke="${hair}" stroke-width="7" stroke-linejoin="round">${before}</g>
<circle fill="#20242b" cx="84" cy="92" r="4"/><circle fill="#20242b" cx="116" cy="92" r="4"/>
<path fill="none" stroke="${hair}" stroke-width="4" stroke-linecap="round" d="M76 80q8-5 16-1M108 79q8-4 16 1"/>
<path fill="none" stroke="#0003" stroke-width="3" stroke-linecap="round" d="M100 94l-3 13h6"/>
<path fill="#fff" stroke="#a4493d" stroke-width="2.5" stroke-linejoin="round" d="M87 117q13 ${8 + (number % 3) * 2} 26 0Z"/>
${years > 45 && number % 2 ? glasses : ''}
</svg>`
}
