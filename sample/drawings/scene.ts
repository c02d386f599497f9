import { headers } from '../../artwork/scenes.mjs'

/** A picture of club life: "courts", "school", "trainer" …, or the club itself. */
export const drawScene = (name = '') => (headers[`hero_${name}.jpg`] ?? headers['club-brand-image.jpg']!)()
