/*
 * Draws a product picture of 600 by 400 from a product name and a number. The drawing functions
 * return lists of SVG pieces from back to front, starting with the shadow. drawGoods picks the
 * colours, selects one drawing by name and hands it to `scene` with a plain background.
 */
import { ball, racket, scene, shadow } from '../../artwork/parts.mjs'

/**
 * This list and `colours` both have four entries, so a look always pairs the same two: look 6
 * gives index 2 in both. Another length for one list would mix the pairs.
 */
const grounds = ['#dcebf5', '#f5e6d3', '#e3f0da', '#f3dfe2']
const colours = ['#209cee', '#c2452d', '#1b6e4b', '#20242b']

/**
 * The handle comes before the body, which hides its lower ends.
 */
const bag = (colour: string) => [
  shadow(300, 340, 210, 24),
  `<path fill="none" stroke="${colour}" stroke-width="16" d="M230 170Q300 40 370 170"/>
  <path fill="${colour}" d="M110 210Q110 160 170 160H440Q500 160 500 220V290Q500 335 450 335H150Q110 335 110 290Z"/>
  <path fill="#fff" fill-opacity=".18" d="M110 240H500V254H110Z"/><path fill="#0003" d="M150 275H330V320H150Z"/>
  <path stroke="#fff" stroke-opacity=".6" stroke-width="5" stroke-linecap="round" d="M165 288H315"/>`,
  ball(440, 290, 24),
]

/**
 * Takes no colour, so the look changes only the background. The upper balls come later in the list
 * and overlap the lower ones.
 */
const balls = () => [
  shadow(300, 340, 150, 22),
  '<path fill="#2b7fb8" d="M200 170H400L380 330Q300 350 220 330Z"/><path fill="#fff" fill-opacity=".25" d="M214 200H250L258 332 232 330Z"/>',
  [[230, 160], [290, 146], [350, 158], [262, 118], [322, 112], [296, 78]].map(([x, y], i) => ball(x!, y!, 34, { turn: i * 40 })),
  ball(470, 318, 34),
]

/**
 * The white collar line repeats the first curve of the outline, so both must change together.
 */
const shirt = (colour: string) => [
  shadow(300, 368, 150, 16),
  `<path fill="${colour}" d="M235 70Q300 112 365 70L470 130 428 212 385 190V345Q385 360 370 360H230Q215 360 215 345V190L172 212 130 130Z"/>
  <path fill="none" stroke="#fff" stroke-opacity=".7" stroke-width="9" d="M235 70Q300 112 365 70"/><path fill="#0002" d="M215 190 226 345H215ZM385 190 374 345H385Z"/>`,
  ball(340, 185, 17),
]

/**
 * The discs shrink from 130 to 22, each covering the middle of the one before. The rings, 96 to
 * 66, stay visible between the discs of 104 and 54.
 */
const reel = (colour: string) => [
  shadow(300, 330, 140, 18),
  `<circle cx="300" cy="200" r="130" fill="${colour}"/><circle cx="300" cy="200" r="104" fill="#f5e9c8"/>
  ${[96, 86, 76, 66].map(r => `<circle cx="300" cy="200" r="${r}" fill="none" stroke="#c9b57c" stroke-width="3"/>`).join('')}
  <circle cx="300" cy="200" r="54" fill="${colour}"/><circle cx="300" cy="200" r="22" fill="#fff"/>
  <path fill="none" stroke="#c9b57c" stroke-width="5" stroke-linecap="round" d="M396 200Q410 300 500 312"/>`,
]

/**
 * Everything is laid out horizontally and then turned around (300, 200), the middle of the large
 * rectangle.
 */
const grip = (colour: string) => [
  shadow(300, 325, 130, 16),
  `<g transform="rotate(-28 300 200)"><rect x="130" y="160" width="340" height="80" rx="18" fill="${colour}"/>
  ${[165, 215, 265, 315, 365, 415].map(x => `<path stroke="#fff" stroke-opacity=".45" stroke-width="6" d="M${x} 240 ${x + 34} 160"/>`).join('')}
  <rect x="452" y="152" width="26" height="96" rx="9" fill="#20242b"/></g>`,
]

/** Draws a product: "racket", "bag", "balls", "shirt", "reel" or "grip". `look` is a number that selects the colours. */
export function drawGoods(product = '', look = '0') {
  const number = Number(look) || 0
  const colour = colours[number % colours.length]!
  // All six drawings are built on each call, and one is used. An unknown name gives a single large
  // ball.
  const drawing = {
    racket: [shadow(330, 345, 190, 18), racket(420, 360, 1.02, number % 2 ? -48 : -30, colour), ball(140, 318, 30)],
    bag: bag(colour),
    balls: balls(),
    shirt: shirt(colour),
    reel: reel(colour),
    grip: grip(colour),
  }[product] ?? ball(300, 200, 90)
  return scene(600, 400, `<rect width="600" height="400" fill="${grounds[number % grounds.length]}"/>`, drawing)
}
