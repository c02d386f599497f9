// The parts of the scenes. Lengths on the ground are in metres and projected by a camera, so that courts, nets and
// shadows match each other. Objects in the foreground are in pixels.

export const tone = {
  ink: '#1f2d3d', blue: '#209cee', deepBlue: '#1272b5', paleBlue: '#bfe3fb',
  red: '#ff3860', green: '#73c03d', clay: '#b25900', ball: '#e4f34f', white: '#fff',
}

/**
 * In each pair, court colours the playing area and around the ground outside the outer lines.
 */
export const surfaces = {
  clay: { court: '#d27a3c', around: '#b9621f' },
  blue: { court: '#2a93dd', around: '#1272b5' },
  green: { court: '#6db43c', around: '#4c8f35' },
}

/**
 * Keeps one decimal, so 12.345 becomes 12.3, which shortens the paths with no visible shift.
 */
const round = number => Math.round(number * 10) / 10

/**
 * Joins the points in the given order and closes the outline, so they must run around the shape.
 * The text in more is inserted as raw attributes.
 */
export const shape = (points, fill, more = '') =>
  `<path fill="${fill}" ${more} d="M${points.map(([x, y]) => `${round(x)} ${round(y)}`).join('L')}Z"/>`

/**
 * Parts may be nested arrays. Without flat they would be turned into text with commas between the
 * pieces of markup. Only a view box is set, so the page that shows the picture decides its size.
 */
export const scene = (width, height, ...content) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${content.flat(9).join('')}</svg>`

/** Returns a function for random numbers. They are the same on every run, so that a picture only changes if its scene changes. */
export function dice(seed) {
  // The seed must not be 0, since the state would then stay 0 and each call would return from. A
  // small seed also starts low: 7 gives 117649 / 2147483647, or about 0.00005, as its first share
  // of the range.
  let state = seed
  return (from = 0, to = 1) => {
    // The product stays below 2 to the power of 53, so the remainder is exact in a JavaScript
    // number.
    state = (state * 16807) % 2147483647
    return from + (state / 2147483647) * (to - from)
  }
}

/**
 * The least distance in metres in front of the camera at which ground is drawn. Projection divides
 * by the distance, so a point at zero would be infinite and one behind the camera would appear
 * upside down.
 */
const NEAREST = 0.6

/** A camera at (0, y, height) that looks along the y axis. Vertical lines stay vertical. */
export function camera({ y, height, focal = 900, centre = 800, horizon = 260 }) {
  // Turns a position on the ground into [right, ahead] as seen from the camera, which moves only
  // along y.
  const seen = ([px, py]) => [px, py - y]
  // Size shrinks with distance, and a point as high as the camera lands on the horizon. With
  // height 3.4, horizon 230 and the camera 17 metres away, the ground at the origin is at 230 +
  // 900 * 3.4 / 17 = 410.
  const project = ([right, ahead], z) => [centre + (focal * right) / ahead, horizon + (focal * (height - z)) / ahead]

  // Cuts a polygon at NEAREST. Each point in front is kept, and an edge that crosses the limit
  // adds the point where it crosses. From -1.4 to 2.6 metres ahead, part is 2 / 4, so the new
  // point is halfway along the edge.
  const clip = points => points.flatMap((point, index) => {
    const next = points[(index + 1) % points.length]
    const kept = point[1] >= NEAREST ? [point] : []
    // Both ends on the same side means no crossing. This also keeps the division below from having
    // a zero divisor.
    if ((point[1] >= NEAREST) === (next[1] >= NEAREST)) return kept
    const part = (NEAREST - point[1]) / (next[1] - point[1])
    return [...kept, [point[0] + part * (next[0] - point[0]), NEAREST]]
  })

  return {
    point: (px, py, z = 0) => project(seen([px, py]), z),
    // Pixels for one metre at the depth of the point. Only py matters: 17 metres from the camera,
    // the default focal length gives about 52.9.
    metre: (px, py) => focal / seen([px, py])[1],
    ground(points, fill, more) {
      // Clipping has to come before projection, while distances are still in metres. If nothing is
      // in front of the camera, the result is an empty string instead of a path without points.
      const visible = clip(points.map(seen))
      return visible.length ? shape(visible.map(point => project(point, 0)), fill, more) : ''
    },
    // Unlike ground, this does not clip, so both ends must lie in front of the camera. The corners
    // go along the bottom and back along the top.
    wall([fromX, fromY], [toX, toY], low, high, fill, more) {
      const [from, to] = [seen([fromX, fromY]), seen([toX, toY])]
      return shape([project(from, low), project(to, low), project(to, high), project(from, high)], fill, more)
    },
  }
}

const box = (left, near, right, far) => [[left, near], [right, near], [right, far], [left, far]]

/**
 * The outer size of a tennis court for doubles and the width of its lines, in metres.
 */
const LENGTH = 23.77
const WIDTH = 10.97
const LINE = 0.11

/** The white lines of a court with its centre at the origin, as boxes on the ground. */
const courtLines = () => {
  // Distances from the centre: baseline, doubles sideline, singles sideline and service line.
  const [end, side, single, service] = [LENGTH / 2, WIDTH / 2, 4.115, 6.4]
  // Both helpers centre a line on its coordinate, half the thickness to each side, and return the
  // four numbers in the order that box expects.
  const along = (x, from, to) => [x - LINE / 2, from, x + LINE / 2, to]
  const across = (y, half, thick = LINE) => [-half, y - thick / 2, half, y + thick / 2]
  return [
    along(-side, -end, end), along(side, -end, end), along(-single, -end, end), along(single, -end, end),
    along(0, -service, service), across(-service, single), across(service, single),
    across(-end, side, LINE * 1.5), across(end, side, LINE * 1.5),
  ]
}

/**
 * Paints the surroundings, the playing area, the lines and then the net, since later parts cover
 * earlier ones. The two values of margin are the metres beside and behind the court. The result is
 * a nested array for scene().
 */
export function court(view, { x = 0, surface = surfaces.clay, sun = 0.9, margin = [3.6, 6.4], net = true } = {}) {
  const [side, end] = [WIDTH / 2, LENGTH / 2]
  // Moves the points sideways in metres before projection, so a court away from the centre still
  // gets the right perspective.
  const place = (points, fill, more) => view.ground(points.map(([px, py]) => [px + x, py]), fill, more)
  return [
    place(box(-side - margin[0], -end - margin[1], side + margin[0], end + margin[1]), surface.around),
    place(box(-side, -end, side, end), surface.court),
    courtLines().map(line => place(box(...line), '#fff', 'fill-opacity=".93"')),
    net ? netAcross(view, x, sun) : '',
  ]
}

function netAcross(view, x, sun) {
  const y = 0
  const half = WIDTH / 2 + 0.9
  // The height of the net at a distance from its centre: 0.93 metres in the middle, about 0.98
  // halfway and 1.07 at the posts.
  const top = at => 0.93 + 0.14 * Math.abs(at / half) ** 1.5
  // Thirteen points from post to post, so that straight pieces follow the curve of the top.
  const steps = Array.from({ length: 13 }, (_, index) => -half + (index * half) / 6)
  const edge = (lift = 0) => steps.map(at => view.point(x + at, y, top(at) + lift))
  // Reversed so that the top edge from left to right and the floor from right to left form one
  // outline that does not cross itself.
  const floor = steps.map(at => view.point(x + at, y, 0.04)).reverse()
  const mesh = []
  for (let at = -half; at < half; at += 0.42) mesh.push([view.point(x + at, y, 0.05), view.point(x + at, y, top(at))])
  // The horizontal cords stay below 0.9 metres, and so under the lowest part of the top edge.
  for (let z = 0.22; z < 0.9; z += 0.22) mesh.push([view.point(x - half, y, z), view.point(x + half, y, z)])
  // Ties the thickness of the cords to the distance, with a minimum of 0.8 so that a far net does
  // not vanish.
  const size = view.metre(x, y)
  const posts = [-half, half].map(at => view.wall([x + at - 0.06, y], [x + at + 0.06, y], 0, 1.12, tone.ink))
  return [
    view.ground([[x - half, y], [x + half, y], [x + half + sun, y - Math.abs(sun) * 1.1], [x - half + sun, y - Math.abs(sun) * 1.1]], tone.ink, 'fill-opacity=".2"'),
    shape([...edge(), ...floor], tone.ink, 'fill-opacity=".34"'),
    `<path stroke="#fff" stroke-opacity=".3" stroke-width="${round(Math.max(0.8, size * 0.018))}" d="${mesh.map(([a, b]) => `M${a.map(round)}L${b.map(round)}`).join('')}"/>`,
    shape([...edge(), ...edge(-0.11).reverse()], '#fff'),
    view.wall([x - 0.04, y], [x + 0.04, y], 0, 0.9, '#fff'),
    posts,
  ]
}

/**
 * Four colours from the top down. Their positions come from a list of the same length in sky(), so
 * both must change together.
 */
const skies = {
  evening: ['#2b8fd9', '#7cc6f2', '#ffe3b3', '#ffc582'],
  dusk: ['#173a5e', '#2c6ea6', '#e79a72', '#ffc27d'],
  night: ['#0c1c2e', '#14324f', '#1f5480', '#2f76a8'],
}

/**
 * The rectangle reaches 4 pixels below the horizon to avoid a gap above the ground. The sun is [x,
 * y, radius], with 42 if the radius is left out. The gradient id is fixed, so a picture should
 * hold one sky.
 */
export function sky(kind, { width = 1600, horizon = 260, sun = null } = {}) {
  const stops = skies[kind].map((fill, index) => `<stop offset="${[0, 0.32, 0.64, 0.9][index]}" stop-color="${fill}"/>`)
  return [
    `<linearGradient id="sky" x2="0" y2="1">${stops.join('')}</linearGradient><rect width="${width}" height="${horizon + 4}" fill="url(#sky)"/>`,
    sun ? glow(sun[0], sun[1], 330, '#fff3cf', 0.85) + `<circle cx="${sun[0]}" cy="${sun[1]}" r="${sun[2] ?? 42}" fill="#fffbe8"/>` : '',
  ]
}

/**
 * Pairs of offset and share of the strength. The drop is steep near the centre and slow at the
 * rim, so no edge shows.
 */
const fading = [[0, 1], [0.12, 0.66], [0.3, 0.34], [0.55, 0.12], [0.8, 0.03], [1, 0]]

export function glow(x, y, radius, fill, strength = 0.6) {
  // The id is built from position and radius, so two glows with different colours in one picture
  // must differ in one of these.
  const id = `glow${Math.round(x)}x${Math.round(y)}x${radius}`
  // Scales by 100 around round() to keep three decimals: 0.6 * 0.03 stays 0.018, where round()
  // alone would give 0.
  const stops = fading.map(([offset, part]) => `<stop offset="${offset}" stop-color="${fill}" stop-opacity="${round(strength * part * 100) / 100}"/>`)
  return `<radialGradient id="${id}">${stops.join('')}</radialGradient><circle cx="${x}" cy="${y}" r="${radius}" fill="url(#${id})" style="mix-blend-mode:screen"/>`
}

export const cloud = (x, y, size, opacity = 0.7) =>
  `<path transform="translate(${x} ${y}) scale(${size})" fill="#fff" fill-opacity="${opacity}" d="M-90 0a18 18 0 0 1 8-34 34 34 0 0 1 58-18 42 42 0 0 1 72 10 24 24 0 0 1 34 42Z"/>`

/** A row of distant trees across the whole picture. */
export function treeLine(base, height, fill, { seed = 7, width = 1600 } = {}) {
  const next = dice(seed)
  let path = `M-40 ${base}V${round(base - height * 0.6)}`
  // Each arc is one tree top and moves x on by 0.5 to 1.1 times the height, so the height must be
  // positive for the loop to end. It starts and stops outside the picture, which hides the ends of
  // the row.
  for (let x = -40; x < width + 60;) {
    const step = next(height * 0.5, height * 1.1)
    x += step
    path += `A${round(step * 0.56)} ${round(step * 0.6)} 0 0 1 ${round(x)} ${round(base - height * next(0.45, 0.8))}`
  }
  return `<path fill="${fill}" d="${path}V${base}Z"/>`
}

/**
 * The dark outline comes first and the light shape covers its left part, as if lit from that side.
 * Its width follows from the height.
 */
export const cypress = (x, base, height, [dark, light] = ['#2f6b3c', '#4f9448']) => {
  const half = height * 0.13
  return `<path fill="${dark}" d="M${x} ${base - height}C${x + half * 1.5} ${base - height * 0.55} ${x + half * 1.3} ${base} ${x} ${base}S${x - half * 1.5} ${base - height * 0.55} ${x} ${base - height}Z"/>
  <path fill="${light}" d="M${x} ${base - height}C${x + half * 0.2} ${base - height * 0.5} ${x + half * 0.1} ${base - height * 0.2} ${x - half * 0.25} ${base}C${x - half * 1.3} ${base} ${x - half * 1.5} ${base - height * 0.55} ${x} ${base - height}Z"/>`
}

export const tree = (x, base, height, [dark, light] = ['#3d7f3b', '#6bb043']) => {
  // The radius of the main circle. Its centre is one radius below the top, so the tree ends
  // exactly at base - height.
  const r = height * 0.3
  const crown = (dx, dy, size, fill) => `<circle cx="${round(x + dx * r)}" cy="${round(base - height + r + dy * r)}" r="${round(r * size)}" fill="${fill}"/>`
  return `<path stroke="#7a4a2a" stroke-width="${round(height * 0.06)}" d="M${x} ${base}V${round(base - height * 0.5)}"/>` +
    crown(0.6, 0.6, 0.85, dark) + crown(-0.6, 0.65, 0.85, dark) + crown(0, 0, 1, dark) +
    crown(-0.7, 0.5, 0.62, light) + crown(-0.2, -0.12, 0.75, light)
}

/**
 * Drawn with radius 50 and scaled to r. The shade is rotated back by the same angle, so it stays
 * at the lower right while turn moves only the seam.
 */
export const ball = (x, y, r, { fill = tone.ball, turn = -20 } = {}) => `<g transform="translate(${round(x)} ${round(y)}) rotate(${turn}) scale(${r / 50})">
  <circle r="50" fill="${fill}"/>
  <path fill="${tone.ink}" fill-opacity=".16" transform="rotate(${-turn})" d="M35 -36A50 50 0 1 1 -36 35 56 56 0 0 0 35 -36Z"/>
  <path fill="none" stroke="#fff" stroke-width="7" d="M-42 -26Q-8 0 -42 26M42 -26Q8 0 42 26"/>
</g>`

/** The shadow of an object at (x, y), flat on the ground. */
export const shadow = (x, y, rx, ry = rx * 0.22, opacity = 0.26) =>
  `<ellipse cx="${round(x)}" cy="${round(y)}" rx="${round(rx)}" ry="${round(ry)}" fill="${tone.ink}" fill-opacity="${opacity}"/>`

/**
 * Gives each racket its own clip path id. With a shared id, the strings of all rackets in a
 * picture would refer to the first clip path.
 */
let rackets = 0
/** A racket, 340 long at size 1. The end of the grip is at (x, y). Points up if not rotated. */
export function racket(x, y, size, turn, fill = tone.blue, { strings = '#fff', grip = tone.ink } = {}) {
  const clip = `strings${rackets++}`
  const lines = []
  // The strings are straight lines longer than the head, and the clip path below trims them to its
  // oval.
  for (let at = -54; at <= 54; at += 13.5) lines.push(`M${at} -350V-180`)
  for (let at = -330; at <= -194; at += 17) lines.push(`M-70 ${at}H70`)
  return `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size})">
    <clipPath id="${clip}"><ellipse cy="-262" rx="62" ry="80"/></clipPath>
    <ellipse cy="-262" rx="62" ry="80" fill="#fff" fill-opacity=".1"/>
    <path clip-path="url(#${clip})" stroke="${strings}" stroke-opacity=".85" stroke-width="2.8" d="${lines.join('')}"/>
    <path fill="none" stroke="${fill}" stroke-width="13" stroke-linejoin="round" d="M-44 -206Q-26 -160 -5 -108M44 -206Q26 -160 5 -108"/>
    <ellipse cy="-262" rx="62" ry="80" fill="none" stroke="${fill}" stroke-width="14"/>
    <path fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="4" stroke-linecap="round" d="M-59 -290A62 80 0 0 1 -20 -338"/>
    <path fill="${fill}" d="M-11 -124H11V-92H-11Z"/>
    <path fill="${grip}" d="M-12 -98H12L14 -6Q14 2 0 2T-14 -6Z"/>
    <path stroke="#fff" stroke-opacity=".28" stroke-width="3" d="M-12 -78 12 -88M-13 -58 13 -68M-13 -38 13 -48M-13 -18 13 -28"/>
  </g>`
}

/** A cup, 300 high at size 1, with its foot at (x, y). */
export const cup = (x, y, size, [main, light, dark] = ['#f6b93b', '#ffe08a', '#cf8a1c']) => `<g transform="translate(${x} ${y}) scale(${size})">
  <path fill="none" stroke="${dark}" stroke-width="15" d="M-74 -262H-128Q-128 -168 -52 -150M74 -262H128Q128 -168 52 -150"/>
  <path fill="${main}" d="M-88 -300H88V-232Q88 -128 0 -128T-88 -232Z"/>
  <path fill="${light}" d="M-66 -300H-28V-226Q-28 -168 -6 -130Q-66 -144 -66 -232Z"/>
  <path fill="${dark}" d="M88 -300V-232Q88 -128 0 -128Q58 -150 58 -232V-300Z"/>
  <path fill="${main}" d="M-94 -308H94V-290H-94Z"/>
  <path fill="${dark}" d="M-14 -130H14L22 -70H-22Z"/>
  <path fill="${main}" d="M-52 -50Q-52 -78 0 -78T52 -50Z"/>
  <path fill="${tone.ink}" d="M-70 -50H70V0H-70Z"/>
  <path fill="#fff" fill-opacity=".18" d="M-70 -50H-30V0H-70Z"/>
  <path fill="${light}" d="M-26 -36H26V-14H-26Z"/>
</g>`

/**
 * Pen strokes in a box 20 wide and 32 high, so the figures do not depend on an installed font.
 */
const digits = {
  0: 'M10 2Q18 2 18 16T10 30 2 16 10 2Z', 1: 'M5 8 12 2V30', 2: 'M3 9Q3 2 10 2T17 9Q17 15 3 30H18', 3: 'M3 3H17L9 13Q18 13 18 21T9 30Q4 30 2 26',
  4: 'M14 30V2L2 21H19', 5: 'M17 2H5L4 14Q18 10 18 21T9 30Q4 30 2 27', 6: 'M15 2Q2 8 2 21A8 9 0 1 0 10 12Q5 12 3 17', 7: 'M2 2H18L8 30',
}
/** The outline of a digit, 20 wide and 32 high at size 1. */
export const digit = (figure, x, y, size, fill = '#fff') =>
  `<path transform="translate(${x} ${y}) scale(${size})" fill="none" stroke="${fill}" stroke-width="4.6" stroke-linecap="round" stroke-linejoin="round" d="${digits[figure]}"/>`

/** A lamp on a mast. With a glow if it is lit. */
export const lamp = (x, base, height, { lit = true, size = 1 } = {}) => `${lit ? glow(x, base - height, 150 * size, '#fff3c4', 0.8) : ''}
  <path stroke="${tone.ink}" stroke-width="${7 * size}" d="M${x} ${base}V${base - height}"/>
  <rect x="${x - 34 * size}" y="${base - height - 12 * size}" width="${68 * size}" height="${22 * size}" rx="${5 * size}" fill="${tone.ink}"/>
  <rect x="${x - 28 * size}" y="${base - height - 6 * size}" width="${56 * size}" height="${11 * size}" rx="${4 * size}" fill="${lit ? '#fffbe0' : '#9db4c7'}"/>`

/** Small flags on a string that hangs between two points. */
export function bunting([fromX, fromY], [toX, toY], sag, count = 14, size = 26) {
  const hues = [tone.red, '#fff', tone.blue, tone.ball, tone.green]
  // A point on the string for part from 0 to 1. The factor 4 makes the drop equal to sag in the
  // middle, where part * (1 - part) is 0.25.
  const at = part => [fromX + (toX - fromX) * part, fromY + (toY - fromY) * part + sag * 4 * part * (1 - part)]
  // The control point hangs twice as low because a quadratic curve passes halfway between it and
  // the straight line. The drawn string therefore runs exactly through the points of at().
  const middle = [(fromX + toX) / 2, (fromY + toY) / 2 + sag * 2]
  const flags = Array.from({ length: count }, (_, index) => {
    // Adding 0.5 centres the flags in equal sections, so none hangs at an end of the string.
    const [x, y] = at((index + 0.5) / count)
    return shape([[x - size / 2, y], [x + size / 2, y], [x, y + size * 1.15]], hues[index % hues.length])
  })
  return [`<path fill="none" stroke="#fff" stroke-opacity=".8" stroke-width="2.5" d="M${fromX} ${fromY}Q${middle} ${toX} ${toY}"/>`, flags]
}

/**
 * The left end is x and the feet stand at y. The seat is 70 above that, which is the height for
 * objects placed on it.
 */
export const bench = (x, y, width, wood = '#c98a4e') => `${shadow(x + width / 2 + 14, y + 2, width * 0.56, 9)}
  <path stroke="${tone.ink}" stroke-width="9" d="M${x + 24} ${y}V${y - 58}M${x + width - 24} ${y}V${y - 58}"/>
  <rect x="${x}" y="${y - 70}" width="${width}" height="16" rx="5" fill="${wood}"/>
  <rect x="${x}" y="${y - 70}" width="${width}" height="6" rx="3" fill="#e6b27c"/>`
