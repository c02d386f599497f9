/*
 * Builds the SVG strings for the app icons, splash screens, share card and device mock-up. Artwork
 * under public/ is reused in two ways: as text whose markup is cut out or altered, or as base64
 * inside an image element, so that the finished SVG refers to no outside file. The mark of the
 * logo is cut out once on import, while the other pictures are assembled when their function is
 * called. The club scene comes from scenes.mjs as nested arrays and is flattened here before it is
 * placed in a template.
 */
import { readFileSync } from 'node:fs'
import { scene, tone } from './parts.mjs'
import { clubAtDusk } from './scenes.mjs'

/**
 * Resolves the name against this module, so the result does not depend on the directory the script
 * is started from.
 */
const read = (name, encoding = 'utf8') => readFileSync(new URL(`../public/${name}`, import.meta.url), encoding)
const picture = (name, x, y, width, height) =>
  `<image href="data:image/svg+xml;base64,${read(name, 'base64')}" x="${x}" y="${y}" width="${width}" height="${height}"/>`

/**
 * The s flag lets the match span line breaks, and the lazy .*? ends it at the first closing g tag,
 * so the group must not contain another group. Without such a group in the logo, match returns
 * null and importing this module throws.
 */
const mark = read('logo__login-sign.svg').match(/<g class="mark">.*?<\/g>/s)[0]

/** An icon that fills its square, for systems that crop icons. The logo is inside the area that is never cropped. */
export const appIcon = () => scene(96, 96,
  `<rect width="96" height="96" fill="${tone.blue}"/><path fill="${tone.deepBlue}" fill-opacity=".55" d="M96 20V96H20A100 100 0 0 0 96 20Z"/>
   <g transform="translate(48 48) scale(.98) translate(-48 -46)">${mark}</g>`)

/** The logo without its white ring, which would waste pixels in a browser tab. */
export const tabIcon = () => read('logo__login-sign.svg').replace('0 0 96 96', '4.5 4.5 87 87').replace(/<circle[^>]*r="48"[^>]*>/, '')

/**
 * The white rectangle is needed because the screenshot in draw.mjs leaves unpainted areas
 * transparent.
 */
export function splash(width, height) {
  // At 640 by 1136 the logo is 358 wide and about 79.4 high, from its 433:96 proportions, and
  // starts at x 141.
  const logo = Math.round(width * 0.56)
  const logoHeight = (logo * 96) / 433
  return scene(width, height, `<rect width="${width}" height="${height}" fill="#fff"/>`,
    picture('logo__login-dark.svg', (width - logo) / 2, (height - logoHeight) / 2, logo, logoHeight))
}

/**
 * The view box adds 136 units above the 700 high scene, because 1600:836 has the same proportions
 * as 1200:627. The added band has the top colour of the dusk sky and overlaps it by one unit,
 * which hides the seam.
 */
export const shareCard = () => scene(1200, 627,
  `<svg viewBox="0 -136 1600 836" width="1200" height="627"><rect y="-136" width="1600" height="137" fill="#173a5e"/>${clubAtDusk().flat(9).join('')}</svg>`,
  picture('logo__login.svg', 330, 42, 540, 120))

/**
 * Fills the grid row by row, one letter of taken for each cell, and starts the pattern again when
 * it runs out: 35 letters serve 48 cells on the desktop. Letters without a colour, such as the
 * dot, give a pale free cell.
 */
const courtDay = (x, y, width, height, columns, rows, taken) => {
  const [cellWidth, cellHeight] = [width / columns, height / rows]
  // With 8 columns in 776 pixels a cell is 97 wide. Index 9 is column 1 of row 1, so it starts at
  // 192 + 97 + 3 = 292 and is 91 wide, which leaves a gap of 6 between neighbours.
  return Array.from({ length: columns * rows }, (_, index) => {
    const fill = { b: tone.blue, r: tone.red, g: tone.green, c: tone.clay }[taken[index % taken.length]] ?? '#e9f1f7'
    return `<rect x="${x + (index % columns) * cellWidth + 3}" y="${y + Math.floor(index / columns) * cellHeight + 3}" width="${cellWidth - 6}" height="${cellHeight - 6}" rx="5" fill="${fill}"/>`
  }).join('')
}

/** The application on a desktop screen and on a phone. */
export const devices = () => scene(1200, 720,
  `<defs><g id="club">${clubAtDusk().flat(9).join('')}</g></defs>
   <ellipse cx="600" cy="672" rx="560" ry="26" fill="${tone.ink}" fill-opacity=".14"/>
   <rect x="150" y="40" width="860" height="560" rx="28" fill="${tone.ink}"/><rect x="172" y="62" width="816" height="510" rx="8" fill="#fff"/>
   <path fill="#c9d6e1" d="M60 600H1100V620Q1100 650 1060 650H100Q60 650 60 620Z"/><path fill="#9db4c7" d="M60 626Q66 650 100 650H1060Q1094 650 1100 626ZM500 600H660Q656 614 640 614H520Q504 614 500 600Z"/>
   <svg x="172" y="112" width="816" height="210" viewBox="0 120 1600 412" preserveAspectRatio="xMidYMid slice"><use href="#club"/></svg>
   <path stroke="${tone.ink}" stroke-width="5" stroke-linecap="round" d="M196 79H222M196 88H222M196 97H222"/>`,
  picture('logo__login-dark.svg', 246, 73, 130, 29),
  `<circle cx="956" cy="87" r="15" fill="${tone.paleBlue}"/>`,
  courtDay(192, 338, 776, 220, 8, 6, '..bb..c...g..b..b..r...bb...g..c..b'),
  `<rect x="840" y="196" width="260" height="480" rx="36" fill="#fff"/><rect x="846" y="202" width="248" height="468" rx="32" fill="${tone.ink}"/>
   <clipPath id="phone"><rect x="856" y="212" width="228" height="448" rx="23"/></clipPath>
   <g clip-path="url(#phone)"><rect x="856" y="212" width="228" height="448" fill="#fff"/>
     <svg x="856" y="212" width="228" height="140" viewBox="380 40 850 520" preserveAspectRatio="xMidYMid slice"><use href="#club"/></svg>
     ${['reservation.svg', 'players.svg', 'results.svg'].map((name, index) => `<rect x="${868 + index * 70}" y="364" width="64" height="64" rx="12" fill="#eaf5fd"/>${picture(name, 880 + index * 70, 376, 40, 40)}`).join('')}
     ${courtDay(866, 440, 208, 142, 4, 5, '.b..b..g.c..b..r.b.')}
     <rect x="872" y="594" width="196" height="40" rx="20" fill="${tone.blue}"/><path fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" stroke-linejoin="round" d="m959 614 8 8 15-16"/>
   </g><rect x="930" y="220" width="80" height="16" rx="8" fill="${tone.ink}"/>`)
