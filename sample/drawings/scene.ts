import { headers } from '../../artwork/scenes.mjs'

/** Draws the header picture of a page: "courts", "school", "trainer" … Default: that of the home page. */
export const drawScene = (name = '') => (headers[`hero_${name}.jpg`] ?? headers['club-brand-image.jpg']!)()
