/*
 * Composes the page headers, the sign-in background and a club scene that other pictures reuse, as
 * SVG markup. Courts, the club house and the stands are measured in metres and projected by a
 * camera, while objects in the foreground have fixed pixel positions. SVG paints in the order of
 * the markup, so the lists run roughly from the sky to the foreground, and moving an entry changes
 * what it covers. Parts may return nested arrays, which scene() flattens at the end. The headers
 * are exported as functions, so a picture is built only when it is asked for.
 */
import {
  ball, bench, bunting, camera, cloud, court, cup, cypress, dice, digit, glow, lamp, racket, scene, shadow, shape, sky,
  surfaces, tone, tree, treeLine,
} from './parts.mjs'

/**
 * The canvas of the headers. Several shapes below repeat 1600 and 700 as plain numbers, and
 * draw.mjs renders at the same size, so a change here has to be made there too.
 */
const WIDTH = 1600
const HEIGHT = 700
const wide = (...content) => scene(WIDTH, HEIGHT, ...content)

/**
 * Dark at the horizon, lightest at 13 percent of the way down and dark again in front. The id is
 * fixed, so a picture should hold one lawn. A canvas of another size must pass its own height and
 * width.
 */
const grass = (horizon, [far, near] = ['#8fc95a', '#4d9440'], height = HEIGHT, width = WIDTH) =>
  `<linearGradient id="grass" x2="0" y2="1"><stop stop-color="${near}"/><stop offset=".13" stop-color="${far}"/><stop offset="1" stop-color="${near}"/></linearGradient><rect y="${horizon}" width="${width}" height="${height - horizon}" fill="url(#grass)"/>`

/** The light of a low sun over the whole picture: warm on the side of the sun, cool on the other. */
const eveningLight = (x, strength = 0.35) => glow(x, 240, 900, '#ffd48a', strength)

/** A court in the evening, as the background of a scene. */
function courtBehind({ surface = surfaces.clay, horizon = 230, sun = [1180, 150], height = 3.4, y = -17, net = true } = {}) {
  // With the default position of -17, the surroundings of the court begin at -11.885 - 6.4 =
  // -18.285, behind the camera. That works because ground areas are clipped before projection.
  const view = camera({ y, height, horizon })
  // The trees and the grass start a few pixels below the horizon, and each layer covers the lower
  // edge of the one before it.
  return [
    sky('evening', { horizon, sun }),
    treeLine(horizon + 6, 86, '#5c9d63', { seed: 11 }),
    treeLine(horizon + 10, 52, '#3f7f4b', { seed: 5 }),
    grass(horizon + 6),
    court(view, { surface, net }),
  ]
}

/**
 * Draws a flat front at depth y, with widths and heights in metres around x = 0. Wings, windows
 * and wing roof come first, and the taller middle part with its door is painted over them.
 */
function clubHouse(view, y) {
  const pane = '#ffdf91'
  const wall = (from, to, low, high, fill) => view.wall([from, y], [to, y], low, high, fill)
  // A trapezium on the same plane as the walls, with the top shorter by inset at each end. The
  // middle roof is 9.8 metres wide with an inset of 4.7, so its top is only 0.4 wide and looks
  // like a gable.
  const roof = (from, to, low, high, inset, fill) =>
    shape([view.point(from, y, low), view.point(to, y, low), view.point(to - inset, y, high), view.point(from + inset, y, high)], fill)
  // The left edges of the windows. Each pane is 2 metres wide, with a frame that reaches 0.15
  // further and a bar in the middle.
  const windows = [-13, -10, -7, 5.2, 8.2, 11.2]
  // The top of the flagpole, 10.6 metres up. The pole runs down to 8 metres, just inside the tip
  // of the roof.
  const [flagX, flagY] = view.point(0, y, 10.6)
  // Converts metres to pixels at the depth of the house, so the ball and the flag keep their
  // proportion to it if the camera changes.
  const metre = view.metre(0, y)
  return [
    wall(-15, 15, 0, 3.7, '#f5e7d3'), wall(-15, 15, 0, 0.6, '#d9b993'),
    windows.map(at => [wall(at - 0.15, at + 2.15, 0.95, 3.05, '#7b5138'), wall(at, at + 2, 1.1, 2.9, pane), wall(at + 0.94, at + 1.06, 1.1, 2.9, '#7b5138')]),
    roof(-16.4, 16.4, 3.6, 6.1, 3, '#a94a3a'), roof(-16.4, 16.4, 3.6, 4, 0.5, '#843527'),
    wall(-4, 4, 0, 5.4, '#fff6e8'), roof(-4.9, 4.9, 5.2, 8.2, 4.7, '#bf5846'),
    wall(-1.5, 1.5, 0, 3, '#7b5138'), wall(-1.3, -0.06, 0, 2.8, pane), wall(0.06, 1.3, 0, 2.8, pane),
    wall(-3.1, -2.1, 1.1, 2.9, pane), wall(2.1, 3.1, 1.1, 2.9, pane),
    ball(...view.point(0, y, 5.3), metre * 0.78),
    `<path stroke="#fff" stroke-width="3" d="M${flagX} ${flagY}V${view.point(0, y, 8)[1]}"/>`,
    shape([[flagX, flagY], [flagX + metre * 2.6, flagY + metre * 0.35], [flagX, flagY + metre * 1.3]], tone.red),
  ]
}

/**
 * Returns the list of parts instead of a finished picture, so that brand.mjs can place the scene
 * in its own frames. Callers have to flatten it or pass it to scene().
 */
function clubAtDusk() {
  const horizon = 300
  const view = camera({ y: -24, height: 5.4, horizon, focal: 950 })
  // The screen height of the ground at the club house: 300 + 950 * 5.4 / 48, or about 407. The
  // trees and lamps take their foot from it, and so stay level with the house if the camera moves.
  const base = view.point(0, 24)[1]
  // The courts are centred 9.6 metres left and right. Half a court plus its side margin is 9.685,
  // so the surroundings overlap slightly in the middle and no grass shows between them. The pale
  // area in front of the house is painted after the courts, as light that falls on them.
  return [
    sky('dusk', { horizon, sun: [420, 286, 30] }),
    treeLine(horizon + 12, 120, '#2f5f6b', { seed: 21 }),
    treeLine(horizon + 18, 70, '#254f4c', { seed: 8 }),
    grass(horizon + 10, ['#5f9a52', '#2f6a3c']),
    [150, 215, 1390, 1460].map((x, index) => cypress(x, base + 4, 190 + (index % 2) * 44, ['#1f4a3a', '#2f6a48'])),
    tree(322, base + 6, 170, ['#26543c', '#3c7a49']), tree(1262, base + 6, 180, ['#26543c', '#3c7a49']),
    clubHouse(view, 24),
    view.ground([[-30, 20.5], [30, 20.5], [30, 23.8], [-30, 23.8]], '#e3c9a4'),
    court(view, { x: -9.6, margin: [4.2, 5.4], surface: { court: '#c96f38', around: '#a85a22' } }),
    court(view, { x: 9.6, margin: [4.2, 5.4], surface: { court: '#c96f38', around: '#a85a22' } }),
    view.ground([[-16, 13], [16, 13], [13, 20], [-13, 20]], '#ffd98a', 'fill-opacity=".16"'),
    lamp(452, base + 16, 214, { size: 0.7 }), lamp(1148, base + 16, 214, { size: 0.7 }),
  ]
}

/**
 * The point (x, y) is the lower left corner, and the body is 300 wide and 122 high at size 1. To
 * stand a bag on a surface, pass the height of that surface as y.
 */
function bag(x, y, size, fill, dark) {
  return `<g transform="translate(${x} ${y}) scale(${size})">
    <path fill="none" stroke="${tone.ink}" stroke-width="10" d="M70 -112Q150 -196 230 -112"/>
    <path fill="${fill}" d="M18 -122H282Q300 -122 300 -104V-18Q300 0 282 0H18Q0 0 0 -18V-104Q0 -122 18 -122Z"/>
    <path fill="${dark}" d="M0 -46H300V-18Q300 0 282 0H18Q0 0 0 -18Z"/>
    <path stroke="#fff" stroke-opacity=".8" stroke-width="5" stroke-dasharray="3 6" d="M24 -98H276"/>
    <path fill="#fff" fill-opacity=".9" d="M120 -84H180V-56H120Z"/>
  </g>`
}

/**
 * The origin is where the string meets the tag, so turn swings the tag and its string around that
 * point.
 */
const priceTag = (x, y, size, turn, fill) => `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size})">
  <path fill="none" stroke="#fff" stroke-width="4" d="M0 -46Q14 -22 0 0"/>
  <path fill="${fill}" d="M-22 12 0 -10 22 12V76H-22Z"/><circle cy="12" r="6" fill="#fff"/>
  <path stroke="#fff" stroke-width="6" stroke-linecap="round" d="M-9 38H9M-9 54H4"/>
</g>`

/**
 * The table top begins at y 496 and the objects end at about 498, so they overlap its edge and do
 * not seem to float. For a ball this means centre plus radius: 476 + 22 and 474 + 24.
 */
function classifieds() {
  return wide(
    courtBehind({ horizon: 210, sun: [430, 130], surface: surfaces.green }),
    eveningLight(430),
    shadow(820, 640, 560, 26),
    `<path stroke="${tone.ink}" stroke-width="20" d="M380 640V520M1220 640V520"/>
     <rect x="300" y="496" width="1000" height="34" rx="9" fill="#b97a3f"/><rect x="300" y="496" width="1000" height="12" rx="6" fill="#e3ab70"/>`,
    racket(585, 498, 1.02, -13, tone.red), racket(690, 498, 1.02, 9, tone.blue),
    bag(770, 498, 1.08, tone.deepBlue, '#0d5488'),
    priceTag(520, 206, 0.9, 8, tone.clay), priceTag(1092, 424, 0.8, -8, tone.red),
    `<rect x="1136" y="372" width="62" height="126" rx="10" fill="${tone.green}"/><rect x="1136" y="372" width="62" height="22" rx="9" fill="#fff"/><rect x="1136" y="424" width="62" height="34" fill="#fff" fill-opacity=".85"/><rect x="1180" y="372" width="18" height="126" rx="9" fill="${tone.ink}" fill-opacity=".15"/>`,
    ball(1232, 476, 22), ball(432, 474, 24, { turn: 30 }),
  )
}

/**
 * A court from above at ten units for a metre, with the centre of the net at the origin: 110 by
 * 238 stands for 10.97 by 23.77 metres. The attributes in more usually carry the transform that
 * places it.
 */
const planCourt = (surface, more = '') => `<g ${more}>
  <rect x="-92" y="-182" width="184" height="364" fill="${surface.around}"/>
  <rect x="-55" y="-119" width="110" height="238" fill="${surface.court}"/>
  <path fill="none" stroke="#fff" stroke-width="2.6" d="M-55 -119H55V119H-55ZM-41 -119V119M41 -119V119M-41 -64H41M-41 64H41M0 -64V64"/>
  <path fill="${tone.ink}" fill-opacity=".25" d="M-63 0H63L71 9H-55Z"/><path stroke="#fff" stroke-width="4" d="M-64 0H64"/>
  <circle cx="-64" r="4" fill="${tone.ink}"/><circle cx="64" r="4" fill="${tone.ink}"/>
</g>`

/**
 * Lays out a flat plan around the origin, then turns and enlarges it as one group. The grid is
 * larger than the canvas after scaling, so courts are cut off at the edges instead of ending
 * inside the picture.
 */
function courtsFromAbove() {
  const next = dice(42)
  const row = [surfaces.clay, surfaces.clay, surfaces.blue, surfaces.clay, surfaces.green, surfaces.clay, surfaces.blue]
  // Each line of courts starts the colours two places later, so equal colours do not stack up in
  // columns. A step of 212 leaves 28 units between courts 184 wide, and 420 leaves 56 between
  // lines that are 364 high.
  const courts = [-1, 0, 1].flatMap(line => row.map((_, index) =>
    planCourt(row[(index + (line + 1) * 2) % row.length], `transform="translate(${(index - 3) * 212} ${line * 420})"`)))
  // The trees stand at -210 and 210, in the middle of the gaps between the lines of courts, where
  // the paths also run.
  const crowns = [-210, 210].flatMap(y => Array.from({ length: 18 }, (_, index) => {
    // The order of the calls to next decides which tree gets which number. An extra call here
    // would shift and resize the trees that follow.
    const [x, r] = [-640 + index * 76 + next(-12, 12), next(15, 23)]
    const at = y + next(-5, 5)
    return `<ellipse cx="${x + 22}" cy="${at + 20}" rx="${r * 1.4}" ry="${r}" transform="rotate(42 ${x + 22} ${at + 20})" fill="${tone.ink}" fill-opacity=".22"/>
      <circle cx="${x}" cy="${at}" r="${r}" fill="#3d7f3b"/><circle cx="${x - r * 0.2}" cy="${at - r * 0.2}" r="${r * 0.68}" fill="#6bb043"/>`
  }))
  return wide(
    `<rect width="1600" height="700" fill="#86bf57"/><g transform="translate(800 350) rotate(-12) scale(1.95)">
      <rect x="-1000" y="-224" width="2000" height="28" fill="#e9d2ae"/><rect x="-1000" y="196" width="2000" height="28" fill="#e9d2ae"/>
      ${courts.join('')}${crowns.join('')}
      ${ball(18, 86, 5)}${ball(236, -40, 5)}${ball(-196, 30, 5)}</g>`,
    glow(240, 60, 900, '#ffe7ad', 0.4),
  )
}

function oneCourt() {
  const horizon = 250
  // The camera is at eye level, 1.9 metres up. The foot of the net is then at about 340 and the
  // middle of its top at about 296, both below the horizon at 250. A camera lower than the net
  // would make it rise above the horizon.
  const view = camera({ y: -17.4, height: 1.9, horizon, focal: 820 })
  return wide(
    sky('evening', { horizon, sun: [800, 196, 46] }),
    cloud(380, 120, 0.9, 0.5), cloud(1260, 92, 0.7, 0.5),
    treeLine(horizon + 4, 96, '#6aa76a', { seed: 31 }),
    treeLine(horizon + 8, 56, '#3f7f4b', { seed: 3 }),
    grass(horizon + 4),
    court(view, { sun: 0.5 }),
    glow(800, 330, 760, '#ffe2a0', 0.4),
    shadow(1010, 610, 84, 15), ball(980, 560, 54),
  )
}

function clubs() {
  const place = (x, y, size, surface, flag) => `<g transform="translate(${x} ${y}) scale(${size})">
    <g transform="matrix(.62 0 -.34 .34 0 40)"><g transform="rotate(90)">${planCourt(surface)}</g></g>
    <g transform="translate(-6 -30)">
      <path fill="#fff6e8" d="M-62 -46H62V10H-62Z"/><path fill="#e8d3b6" d="M26 -46H62V10H26Z"/>
      <path fill="#bf5846" d="M-76 -44 -50 -84H50L76 -44Z"/><path fill="#8f3b2d" d="M24 -84H50L76 -44H32Z"/>
      <path fill="#4d93c6" d="M-48 -32H-26V-10H-48ZM34 -32H54V-10H34Z"/><path fill="#7b5138" d="M-12 -34H12V10H-12Z"/>
      <path stroke="#fff" stroke-width="5" d="M0 -84V-150"/><path fill="${flag}" d="M2 -150 54 -136 2 -118Z"/>
    </g></g>`
  // The hills are painted from far to near, and the clubs and trees on a hill follow directly
  // after it. The next hill covers whatever reaches below its edge, so a new club belongs right
  // behind its own hill in the list.
  return wide(
    sky('evening', { horizon: 330, sun: [1060, 150] }),
    cloud(330, 128, 1, 0.55), cloud(760, 84, 0.65, 0.5),
    `<path fill="#8fbccb" d="M0 300Q200 170 420 268T860 236 1280 250 1600 200V420H0Z"/>
     <path fill="#7fb87a" d="M0 330Q260 236 560 312T1160 280T1600 320V520H0Z"/>
     <path fill="#6bb043" d="M0 420Q380 300 820 400T1600 370V700H0Z"/>`,
    place(560, 330, 0.62, surfaces.blue, tone.red), place(1080, 318, 0.66, surfaces.clay, tone.blue),
    tree(700, 352, 74), tree(746, 362, 62), cypress(930, 356, 84), cypress(958, 360, 70), tree(1250, 344, 80), tree(390, 360, 80),
    `<path fill="#559b3c" d="M0 560Q420 400 900 500T1600 470V700H0Z"/>
     <path fill="none" stroke="#f3ddb5" stroke-width="16" stroke-linecap="round" d="M800 700C820 610 1010 590 960 520S700 470 640 424 590 380 580 372M960 520C1000 470 1130 440 1094 372"/>`,
    place(690, 556, 1.02, surfaces.clay, tone.ball), place(1240, 560, 0.92, surfaces.green, tone.red),
    tree(420, 590, 150), tree(330, 616, 120), cypress(1440, 600, 170), cypress(1490, 616, 140), tree(960, 640, 110), tree(120, 640, 170),
    eveningLight(1060, 0.3),
  )
}

/** The net, directly in front of the viewer. */
function netCloseUp(top, bottom) {
  // Cords at equal distances of 52, without perspective, because the net is parallel to the
  // picture. Between 318 and 590 the horizontal ones are at 370, 422, 474, 526 and 578. The first
  // column starts left of the canvas so that no edge shows.
  const lines = []
  for (let x = -10; x < WIDTH + 20; x += 52) lines.push(`M${x} ${top}V${bottom}`)
  for (let y = top + 52; y < bottom; y += 52) lines.push(`M0 ${y}H${WIDTH}`)
  return `<rect y="${top}" width="1600" height="${bottom - top}" fill="${tone.ink}" fill-opacity=".3"/>
    <path stroke="${tone.ink}" stroke-opacity=".65" stroke-width="4" d="${lines.join('')}"/>
    <rect y="${top - 22}" width="1600" height="40" fill="#fff"/><rect y="${top + 6}" width="1600" height="12" fill="#cfdbe6"/>
    <rect x="776" y="${top - 22}" width="48" height="${bottom - top + 22}" fill="#fff"/><rect x="808" y="${top + 18}" width="16" height="${bottom - top - 18}" fill="#cfdbe6"/>`
}

/**
 * The camera stands 4 metres from the middle of the court, so the projected net is turned off and
 * the close one is drawn instead. The front strip starts at 586, 4 pixels above the lower end of
 * that net, to close the seam.
 */
function doubles() {
  return wide(
    courtBehind({ horizon: 200, sun: [1130, 110], y: -4, height: 2.1, net: false, surface: surfaces.blue }),
    netCloseUp(318, 590),
    `<rect y="586" width="1600" height="114" fill="#1b7fc6"/><path fill="#fff" d="M776 586H824L846 700H754Z"/>`,
    shadow(800, 640, 330, 22),
    racket(548, 640, 1.36, 20, tone.red), racket(690, 640, 1.36, -16, tone.ball),
    racket(912, 640, 1.36, 16, tone.green), racket(1054, 640, 1.36, -20, tone.blue),
    shadow(1190, 664, 76, 11), ball(1160, 630, 34), ball(1222, 636, 34, { turn: 40 }),
    eveningLight(1130, 0.35),
  )
}

function news() {
  // Path data for a paragraph of text, 17 apart, with the last line shortened to 60 percent: a
  // width of 84 ends with 50.4. It returns bare commands, so several paragraphs can share one path
  // element.
  const lines = (x, y, width, count) => Array.from({ length: count }, (_, index) => `M${x} ${y + index * 17}h${index === count - 1 ? width * 0.6 : width}`).join('')
  // The newspaper is drawn flat and then laid on the table by a matrix that keeps its width,
  // squeezes its height to 62 percent and leans it. Its shadow and the cup have their own
  // coordinates and do not follow if the paper moves. The two strings of flags meet at (820, 30),
  // so they look like one that is tied up there.
  return wide(
    courtBehind({ horizon: 200, sun: [520, 110], height: 4.2 }),
    bunting([-20, 40], [820, 30], 46, 17, 34), bunting([820, 30], [1620, 46], 46, 17, 34),
    `<path fill="#c98a4e" d="M120 470H1480L1640 700H-40Z"/><path fill="#e3ab70" d="M120 470H1480L1488 482H112Z"/>
     <path stroke="#a56a34" stroke-width="4" d="M480 482 400 700M800 482V700M1120 482 1200 700"/>`,
    `<path fill="${tone.ink}" fill-opacity=".22" d="M560 662 648 466H1052L1150 662Z"/>
     <g transform="matrix(1 0 -.24 .62 694 462)">
       <path fill="#fff" d="M-40 -10H190V300H-40Z"/><path fill="#eef4f8" d="M190 -10H420V300H190Z"/><path stroke="#c9d6e1" stroke-width="4" d="M190 -10V300"/>
       <path fill="${tone.blue}" d="M-18 14H168V34H-18Z"/><path fill="#ffcf8e" d="M-18 50H168V160H-18Z"/><path fill="#d27a3c" d="M-18 118H168V160H-18Z"/>
       <circle cx="116" cy="88" r="18" fill="#fffbe8"/><path stroke="#fff" stroke-width="5" d="M-18 120H168M75 122V160"/>
       <path stroke="#a9bccb" stroke-width="7" d="${lines(-18, 184, 84, 6)}${lines(84, 184, 84, 6)}${lines(212, 20, 84, 9)}${lines(314, 184, 84, 6)}${lines(212, 184, 84, 6)}"/>
       <path fill="${tone.green}" d="M314 14H398V160H314Z"/><circle cx="356" cy="86" r="26" fill="${tone.ball}"/>
     </g>`,
    `<g transform="translate(96 0)">${shadow(1162, 590, 92, 18)}<path fill="none" stroke="#fff" stroke-width="14" d="M1204 518q46 0 40 28t-54 22"/><path fill="#fff" d="M1076 496H1212Q1214 592 1144 592T1076 496Z"/><path fill="#d5e2ec" d="M1176 496H1212Q1214 592 1144 592 1180 570 1176 496Z"/><ellipse cx="1144" cy="497" rx="68" ry="13" fill="#e8eff5"/><ellipse cx="1144" cy="499" rx="56" ry="9" fill="#6b4126"/></g>`,
    shadow(510, 600, 60, 12), ball(492, 562, 42), eveningLight(520, 0.3),
  )
}

function ranks() {
  // A block made of front, top and right side, where the depth is a shift of 26 to the right and
  // 26 up. The front ends at 640 and the side therefore at 614. A digit at size 3 is 60 wide, so
  // subtracting 30 centres it.
  const step = (x, top, width, front, side, figure) => [
    shape([[x, top], [x + width, top], [x + width, 640], [x, 640]], front),
    shape([[x, top], [x + 26, top - 26], [x + width + 26, top - 26], [x + width, top]], '#fff', 'fill-opacity=".92"'),
    shape([[x + width, top], [x + width + 26, top - 26], [x + width + 26, 614], [x + width, 640]], side),
    digit(figure, x + width / 2 - 30, top + 34, 3),
  ]
  // The middle step has to come last. It starts at 708, exactly where the left one ends, so its
  // front hides the side of that block, and its own side at 916 covers part of the step on the
  // right.
  return wide(
    courtBehind({ horizon: 220, sun: [440, 120], surface: surfaces.clay }),
    eveningLight(440, 0.4),
    `<path fill="${tone.ink}" fill-opacity=".22" d="M500 640H1128L1420 690H740Z"/>`,
    step(916, 500, 200, tone.clay, '#7d3f00', 3), step(500, 440, 208, tone.red, '#c3223f', 2), step(708, 360, 208, tone.blue, tone.deepBlue, 1),
    shadow(620, 428, 44, 8), ball(616, 384, 44), shadow(1032, 488, 38, 7), ball(1028, 450, 38, { turn: 35 }),
    cup(826, 350, 0.74),
  )
}

function results() {
  // One row for each player and one column for each set, here 6:3, 4:6 and 7:5. Both rows need the
  // same length, because each figure is compared with the one in the other row.
  const rows = [[6, 4, 7], [3, 6, 5]]
  return wide(
    courtBehind({ horizon: 230, sun: [1270, 130], surface: surfaces.green }),
    eveningLight(1270),
    `<path fill="${tone.ink}" fill-opacity=".22" d="M430 632H1150L1020 690H260Z"/>
     <path stroke="${tone.ink}" stroke-width="22" d="M520 636V420M1080 636V420"/>
     <rect x="430" y="146" width="740" height="364" rx="22" fill="#14598f"/><rect x="430" y="146" width="740" height="350" rx="22" fill="${tone.deepBlue}"/>`,
    rows.map((row, line) => [
      `<rect x="462" y="${178 + line * 148}" width="676" height="134" rx="12" fill="#0d4f82"/>`,
      ball(540, 245 + line * 148, 38, { fill: line ? tone.red : tone.ball }),
      row.map((figure, index) => {
        // The columns start at 640, 806 and 972. A card is 136 wide and a digit at size 2.5 is 50,
        // so the offset of 43 used below centres the digit.
        const x = 640 + index * 166
        // With two rows, 1 - line is the index of the opponent. In the first set 6 > 3 gives the
        // upper card the bright colours and the lower one the dull ones.
        const won = figure > rows[1 - line][index]
        return `<rect x="${x}" y="${190 + line * 148}" width="136" height="110" rx="10" fill="${won ? '#fff' : '#cfe0ec'}"/><rect x="${x}" y="${244 + line * 148}" width="136" height="3" fill="${tone.ink}" fill-opacity=".18"/>${digit(figure, x + 43, 205 + line * 148, 2.5, won ? tone.deepBlue : '#5b7891')}`
      }),
    ]),
    shadow(800, 664, 46, 9), ball(790, 632, 34),
  )
}

function schedule() {
  // Twelve marks at 30 degrees each. Those whose index divides by 3 are thicker and reach in to 98
  // instead of 108, which marks the quarters of the dial.
  const hours = Array.from({ length: 12 }, (_, index) => `<path stroke="${tone.ink}" stroke-width="${index % 3 ? 7 : 13}" stroke-linecap="round" transform="rotate(${index * 30})" d="M0 -118V-${index % 3 ? 108 : 98}"/>`)
  // The hands point straight up and to 210 degrees, so the clock shows seven. The ball at (800,
  // 276) has the same centre as the dial and is drawn after it, to cover the point where the hands
  // meet. The seats of the benches are at 570, and the balls end just above at 569.
  return wide(
    courtBehind({ horizon: 230, sun: [480, 130], surface: surfaces.blue }),
    eveningLight(480, 0.4),
    `<path fill="${tone.ink}" fill-opacity=".2" d="M788 640H816L1330 690H1270Z"/>
     <path fill="${tone.ink}" d="M786 640V400H814V640Z"/><path fill="#3c5166" d="M786 640V400H795V640Z"/><path fill="${tone.ink}" d="M744 626H856L868 648H732Z"/>
     <circle cx="806" cy="282" r="160" fill="#0d4f82"/><circle cx="800" cy="276" r="158" fill="${tone.deepBlue}"/><circle cx="800" cy="276" r="136" fill="#fff"/><path fill="#e3edf5" d="M896 180A136 136 0 1 1 704 372 150 150 0 0 0 896 180Z"/>
     <g transform="translate(800 276)">${hours.join('')}<path stroke="${tone.ink}" stroke-width="15" stroke-linecap="round" transform="rotate(210)" d="M0 0V-62"/><path stroke="${tone.deepBlue}" stroke-width="11" stroke-linecap="round" d="M0 0V-86"/></g>`,
    ball(800, 276, 20),
    bench(1010, 640, 270), bag(1060, 572, 0.5, tone.red, '#c3223f'), racket(1218, 640, 0.8, 12, tone.ball),
    bench(330, 640, 250), ball(400, 550, 19), ball(440, 550, 19, { turn: 50 }),
  )
}

/**
 * The foot is at (x, y). The shadow stays outside the scaled group, so its measures are multiplied
 * by size separately.
 */
const cone = (x, y, size, fill, dark) => `${shadow(x + 16 * size, y, 56 * size, 10 * size)}<g transform="translate(${x} ${y}) scale(${size})">
  <path fill="${fill}" d="M-13 -104H13L40 -8H-40Z"/><path fill="${dark}" d="M4 -104H13L40 -8H18Z"/><path fill="#fff" d="M-24 -64H24L31 -40H-31Z"/><rect x="-54" y="-12" width="108" height="14" rx="5" fill="${dark}"/></g>`

function school() {
  // The common foot of the two crossed rackets and of their shadow.
  const ground = 642
  // The projected net is turned off because a small training net is drawn in pixels across the
  // court. The rackets stand 180 apart and lean 30 degrees towards each other. They are 340 long,
  // so they cross well below their heads.
  return wide(
    courtBehind({ horizon: 220, sun: [1180, 120], surface: surfaces.blue, net: false }),
    cloud(420, 120, 0.8, 0.5),
    eveningLight(1180, 0.35),
    `<path fill="${tone.ink}" fill-opacity=".18" d="M420 470H1180L1120 506H350Z"/>
     <rect x="430" y="356" width="740" height="112" fill="${tone.ink}" fill-opacity=".3"/>
     <path stroke="#fff" stroke-opacity=".5" stroke-width="2.500" d="${Array.from({ length: 36 }, (_, index) => `M${440 + index * 20.5} 360V468`).join('')}M430 392H1170M430 418H1170M430 444H1170"/>
     <rect x="424" y="344" width="752" height="22" fill="#fff"/><rect x="414" y="336" width="16" height="140" rx="6" fill="${tone.red}"/><rect x="1170" y="336" width="16" height="140" rx="6" fill="${tone.red}"/>`,
    cone(470, 560, 0.8, '#ff9d3c', '#d9741a'), cone(640, 596, 0.95, '#ff9d3c', '#d9741a'), cone(1130, 566, 0.82, '#ff9d3c', '#d9741a'),
    shadow(880, ground, 190, 18), racket(800, ground, 1, 30, tone.red), racket(980, ground, 1, -30, tone.green),
    shadow(772, 662, 44, 8), ball(764, 626, 38, { fill: tone.red }),
    shadow(896, 672, 44, 8), ball(888, 634, 40, { fill: '#ff9d3c', turn: 30 }),
    shadow(1018, 664, 44, 8), ball(1010, 628, 38, { fill: tone.green, turn: 60 }),
  )
}

function trainer() {
  const next = dice(5)
  // Lines of 7, 6 and 4 balls, each centred on 800 and 33 higher than the one before. A line of 7
  // starts at 800 - 3 * 47 = 659 before the random shift. The balls are 54 wide and 47 apart, so
  // they overlap and leave no holes.
  const heap = [[0, 7], [1, 6], [2, 4]].flatMap(([line, count]) => Array.from({ length: count }, (_, index) =>
    ball(800 + (index - (count - 1) / 2) * 47 + next(-4, 4), 326 - line * 33, 27, { turn: next(-90, 90) })))
  // The wires are 42 apart at the top and 37 at the bottom, so they lean inwards with the sides of
  // the basket.
  const wires = Array.from({ length: 9 }, (_, index) => `M${632 + index * 42} 340L${652 + index * 37} 500`).join('')
  // The basket is painted after the heap and is slightly see-through. It covers the lower part of
  // the bottom line, which makes the balls look as if they lie inside.
  return wide(
    courtBehind({ horizon: 220, sun: [470, 120], surface: surfaces.clay }),
    eveningLight(470, 0.4),
    `<path fill="${tone.ink}" fill-opacity=".22" d="M640 650H960L1290 690H900Z"/>
     <path stroke="${tone.ink}" stroke-width="13" stroke-linecap="round" d="M656 496 620 650M944 496 980 650M700 500 690 632M900 500 910 632"/>`,
    heap,
    `<path fill="${tone.deepBlue}" fill-opacity=".88" d="M626 336H974L948 504H652Z"/><path stroke="#fff" stroke-opacity=".4" stroke-width="5" d="${wires}M634 392H966M643 448H957"/>
     <rect x="612" y="322" width="376" height="24" rx="12" fill="${tone.blue}"/><rect x="642" y="494" width="316" height="18" rx="9" fill="${tone.blue}"/>`,
    racket(1120, 652, 1.22, -13, tone.red),
    shadow(520, 650, 50, 9), ball(510, 614, 36),
    shadow(590, 676, 50, 9), ball(580, 640, 36, { turn: 40 }),
    shadow(1060, 676, 46, 9), ball(1050, 642, 34, { turn: 70 }),
  )
}

/**
 * Builds nine rows of seats along one side of the court, with side -1 for the left and 1 for the
 * right. The colours in seats repeat from the lowest row upwards.
 */
function stands(view, side, seats) {
  const rows = 9
  return Array.from({ length: rows }, (_, index) => {
    // Each row is 1.2 metres further out and 0.85 higher. The last one is at 21.6 and 8 metres up,
    // still below the arena camera at 8.5, so its seats are seen from above.
    const [x, z] = [side * (12 + index * 1.2), 1.2 + index * 0.85]
    const fill = seats[index % seats.length]
    // The corners are projected without clipping, so the near end must stay in front of the
    // camera. In the arena that is at -27, which leaves 14 metres.
    const [near, far] = [-13, 24]
    const corner = (at, y, height) => view.point(at, y, height)
    // First the upright front of the row, then its flat top, which ends where the front of the
    // next row begins.
    return [
      shape([corner(x, near, z - 0.85), corner(x, far, z - 0.85), corner(x, far, z), corner(x, near, z)], '#0f4f80'),
      shape([corner(x, near, z), corner(x, far, z), corner(x + side * 1.2, far, z), corner(x + side * 1.2, near, z)], fill),
    ]
  })
}

function arena({ kind, sun, surface, seats, lit }) {
  const horizon = 200
  const view = camera({ y: -27, height: 8.5, horizon, focal: 980 })
  // Screen positions of the back wall, 51 metres from the camera: about 358 and 1242 at the sides
  // and 363 at its foot. The lamps are placed from these values and follow the camera.
  const [left, right, back] = [view.point(-23, 24, 0), view.point(23, 24, 0), view.point(0, 24, 0)[1]]
  return [
    sky(kind, { horizon: horizon + 40, sun }),
    treeLine(horizon + 50, 90, lit ? '#17405f' : '#5c9d63', { seed: 12 }),
    `<rect y="${horizon + 46}" width="1600" height="460" fill="${surface.around}"/>`,
    Array.from({ length: 6 }, (_, index) => {
      // The rows of the back stand run from far to near, from 30.5 metres and 6.2 high to 25
      // metres and 1.7 high. Each nearer wall is lower and covers only the foot of those behind
      // it.
      const y = 25 + (5 - index) * 1.1
      return view.wall([-23, y], [23, y], 0, 6.2 - index * 0.9, index % 2 ? seats[0] : seats[1])
    }),
    view.wall([-23, 24], [23, 24], 0, 1.3, '#0f4f80'),
    view.ground([[-12, -26], [12, -26], [12, 24], [-12, 24]], surface.around),
    [-1, 1].map(side => stands(view, side, seats)),
    court(view, { surface, margin: [5, 9] }),
    [left[0] + 30, right[0] - 30].map(x => lamp(x, back - 60, 170, { lit, size: 0.9 })),
  ]
}

const league = () => wide(
  arena({ kind: 'evening', sun: [980, 110], surface: surfaces.clay, seats: ['#3fa9ef', '#2a93dd'] }),
  bunting([300, 70], [800, 40], 34, 13, 28), bunting([800, 40], [1300, 70], 34, 13, 28),
  eveningLight(980, 0.35),
)

/**
 * At night there is no sun, so sky() draws the gradient alone. The trail fades in from left to
 * right and ends at x 950 between 268 and 328, centred on the ball at 298. Anyone who moves the
 * ball must move the trail as well. The shadow far below it shows that the ball is in the air.
 */
const live = () => wide(
  arena({ kind: 'night', sun: null, surface: { court: '#2390df', around: '#125d96' }, seats: ['#1c6aa5', '#175a8e'], lit: true }),
  glow(800, 470, 640, '#d9f0ff', 0.42),
  `<linearGradient id="trail"><stop stop-color="${tone.ball}" stop-opacity="0"/><stop offset="1" stop-color="${tone.ball}" stop-opacity=".75"/></linearGradient><path fill="url(#trail)" d="M520 560Q660 236 950 268V328Q690 268 520 560Z"/>`,
  shadow(960, 520, 34, 8, 0.4), ball(950, 298, 33),
)

/**
 * The cups have their foot at 522, just inside the plinth that begins at 520. At size 1.2 the
 * large one is about 360 high, so its place in front of the glow depends on both numbers.
 */
const trophy = () => wide(
  courtBehind({ horizon: 220, sun: [800, 170], surface: surfaces.clay }),
  glow(800, 250, 620, '#fff0bd', 0.6),
  bunting([-20, 20], [800, 4], 44, 17, 32), bunting([800, 4], [1620, 20], 44, 17, 32),
  `<path fill="${tone.ink}" fill-opacity=".2" d="M560 640H1040L1130 690H470Z"/>
   <path fill="#fff" d="M560 540H1040V650H560Z"/><path fill="#dbe7f0" d="M900 540H1040V650H900Z"/><path fill="${tone.blue}" d="M540 520H1060V556H540Z"/><path fill="${tone.deepBlue}" d="M900 520H1060V556H900Z"/>`,
  cup(800, 522, 1.2), cup(620, 522, 0.52, ['#c9d6e1', '#f2f7fb', '#93a8ba']), cup(980, 522, 0.52, ['#d8894a', '#f1b98a', '#a65c22']),
  shadow(460, 664, 50, 9), ball(450, 628, 36), shadow(1170, 664, 50, 9), ball(1160, 628, 36, { turn: 50 }),
)

function members() {
  // One racket for each colour, 200 apart from x 200 to 1400. An eighth would be centred on the
  // right edge of the canvas.
  const hues = [tone.green, tone.red, tone.ball, '#fff', tone.blue, tone.red, tone.green]
  // Planks of 73 at a distance of 76 let the darker wall show through as joints. Eight of them
  // reach below 590, where the floor covers the rest.
  const planks = Array.from({ length: 8 }, (_, index) => `<rect y="${index * 76}" width="1600" height="73" fill="${index % 2 ? '#2b7db5' : '#2f86c0'}"/>`)
  return wide(
    `<rect width="1600" height="700" fill="#1f659a"/>`, planks,
    `<path fill="#ffe6ad" fill-opacity=".3" style="mix-blend-mode:soft-light" d="M180 0H560L60 590H-320ZM700 0H1080L580 590H200ZM1220 0H1600L1100 590H720Z"/>
     <rect y="590" width="1600" height="110" fill="#c98a4e"/><rect y="590" width="1600" height="9" fill="#8f5c2e"/>
     <rect x="60" y="92" width="1480" height="24" rx="6" fill="#e3ab70"/><rect x="60" y="108" width="1480" height="8" rx="4" fill="#a56a34"/>`,
    hues.map((fill, index) => {
      // The racket hangs with its grip down at 442, so at this size its head ends close to the peg
      // at 104. A dark copy without strings, shifted by 14, is painted first as its shadow on the
      // wall.
      const x = 200 + index * 200
      return `<g transform="translate(14 14)" opacity=".2">${racket(x, 442, 0.98, 0, tone.ink, { strings: 'none' })}</g>${racket(x, 442, 0.98, 0, fill)}<circle cx="${x}" cy="104" r="9" fill="${tone.ink}"/>`
    }),
    shadow(800, 652, 480, 16),
    `<path stroke="${tone.ink}" stroke-width="16" d="M420 650V560M1180 650V560"/><rect x="350" y="540" width="900" height="26" rx="8" fill="#a56a34"/><rect x="350" y="540" width="900" height="10" rx="5" fill="#e3ab70"/>`,
    bag(470, 541, 0.72, tone.red, '#c3223f'), bag(840, 541, 0.72, tone.ink, '#13202d'),
    ball(724, 519, 22), ball(772, 519, 22, { turn: 50 }), ball(1110, 519, 22, { turn: 80 }),
  )
}

function stringing() {
  const strings = []
  // The upright strings, 17 of them from -240 to 240, measured from the centre of the head. They
  // are longer than the head and are trimmed by its clip path.
  for (let x = -240; x <= 240; x += 30) strings.push(`M${x} -240V240`)
  const woven = []
  // The cross strings stop at 60 although the head reaches down to 228. The lower part stays open,
  // so the racket looks half strung.
  for (let y = -150; y <= 60; y += 30) woven.push(`M-340 ${y}H340`)
  // The frame is painted after the strings and hides their cut ends. The shadow of the racket is a
  // separate, simpler drawing shifted by 26 and 30, so a change to the shape has to be repeated
  // there.
  return wide(
    `<linearGradient id="table" x2="1" y2="1"><stop stop-color="#3aa7ef"/><stop offset="1" stop-color="#0f5f99"/></linearGradient><rect width="1600" height="700" fill="url(#table)"/>`,
    glow(360, 60, 820, '#ffe7ad', 0.5),
    `<g transform="translate(26 30)" opacity=".22"><ellipse cx="800" cy="330" rx="330" ry="236" fill="none" stroke="${tone.ink}" stroke-width="44"/><path stroke="${tone.ink}" stroke-width="40" d="M1090 240 1420 330M1090 430 1420 345M1400 338H1700"/></g>
     <path stroke="${tone.red}" stroke-width="38" d="M1084 226 1424 326M1084 434 1424 334"/><path stroke="#c3223f" stroke-width="12" d="M1084 446 1424 346"/>
     <path stroke="${tone.ink}" stroke-width="66" d="M1400 330H1640"/><path stroke="#fff" stroke-opacity=".25" stroke-width="7" d="M1440 297 1460 363M1490 297 1510 363M1540 297 1560 363M1590 297 1610 363"/>
     <clipPath id="head"><ellipse cx="800" cy="330" rx="322" ry="228"/></clipPath>
     <g clip-path="url(#head)"><g transform="translate(800 330)"><path stroke="#fff" stroke-width="6" d="${strings.join('')}"/><path stroke="${tone.ball}" stroke-width="6" d="${woven.join('')}"/></g></g>
     <ellipse cx="800" cy="330" rx="330" ry="236" fill="none" stroke="${tone.red}" stroke-width="42"/><ellipse cx="800" cy="330" rx="345" ry="251" fill="none" stroke="#fff" stroke-opacity=".3" stroke-width="7"/>
     <path fill="none" stroke="${tone.ball}" stroke-width="6" d="M480 390C360 400 330 470 410 520S560 640 420 640"/>`,
    `<circle cx="352" cy="596" r="92" fill="${tone.ink}" fill-opacity=".22"/><circle cx="340" cy="580" r="92" fill="#fff"/><circle cx="340" cy="580" r="74" fill="${tone.ball}"/><path fill="none" stroke="#b9c832" stroke-width="4" d="M340 518a62 62 0 1 0 .1 0M340 532a48 48 0 1 0 .1 0"/><circle cx="340" cy="580" r="32" fill="#fff"/><circle cx="340" cy="580" r="13" fill="${tone.ink}"/>`,
    `<circle cx="1188" cy="600" r="50" fill="${tone.ink}" fill-opacity=".22"/>`, ball(1176, 586, 50),
  )
}

function signInBackground() {
  // A portrait canvas with its own measures, so width and height are passed on to the trees and
  // the grass, whose defaults suit the wide headers.
  const [width, height, horizon] = [1200, 1600, 900]
  // The centre is half the canvas width, which keeps the court in the middle. The foot of the net
  // is at 900 + 1050 * 3.6 / 19, or about 1099.
  const view = camera({ y: -19, height: 3.6, horizon, focal: 1050, centre: 600 })
  return scene(width, height,
    `<linearGradient id="night" x2="0" y2="1"><stop stop-color="#0f2c47"/><stop offset=".5" stop-color="#17548a"/><stop offset=".82" stop-color="#4a6f93"/><stop offset="1" stop-color="#b0694b"/></linearGradient><rect width="${width}" height="${horizon + 6}" fill="url(#night)"/>`,
    glow(600, horizon - 20, 520, '#ffb066', 0.42),
    treeLine(horizon + 6, 130, '#20506a', { seed: 17, width }), treeLine(horizon + 10, 76, '#173f4c', { seed: 9, width }),
    grass(horizon + 8, ['#2f6a55', '#1c4a3c'], height, width),
    [60, 128, 1080, 1146].map((x, index) => cypress(x, horizon + 34, 260 + (index % 2) * 60, ['#123430', '#1d4a40'])),
    court(view, { surface: { court: '#1b6eab', around: '#124e7d' }, sun: 0.6 }),
    lamp(236, horizon + 60, 330, { size: 0.9 }), lamp(964, horizon + 60, 330, { size: 0.9 }),
    shadow(846, 1408, 70, 14, 0.4), ball(830, 1356, 52),
  )
}

/**
 * The keys are the names of the files to write. draw.mjs removes ".jpg" from them to name the WebP
 * copies, so a new entry needs that extension. The club scene is wrapped in wide() because it
 * returns only its parts.
 */
export const headers = {
  'club-brand-image.jpg': () => wide(clubAtDusk()),
  'hero_classifieds.jpg': classifieds,
  'hero_clubs.jpg': clubs,
  'hero_court.jpg': oneCourt,
  'hero_courts.jpg': courtsFromAbove,
  'hero_doubles.jpg': doubles,
  'hero_news.jpg': news,
  'hero_ranks.jpg': ranks,
  'hero_results.jpg': results,
  'hero_schedule.jpg': schedule,
  'hero_school.jpg': school,
  'hero_trainer.jpg': trainer,
  'liga.jpg': league,
  'cup.jpg': trophy,
  'members.jpg': members,
  'live.jpg': live,
  'stringing.jpg': stringing,
}

export { clubAtDusk, signInBackground }
