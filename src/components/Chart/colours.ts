/** Colours of a chart's parts in their order: neighbours differ in brightness too, for those who can't tell the hues. */
const palette = ['#1272b5', '#f2a33a', '#447a0b', '#9fd0f2', '#c81e42', '#b9c4ce', '#86568a', '#b5dc7a', '#1f2d3d', '#ff9fb3'] as const

export const partColour = (place: number) => palette[place % palette.length]!
