/** The colours of a chart's parts, in order. Neighbours also differ in brightness, for users with a colour vision deficiency. */
const palette = ['#1272b5', '#f2a33a', '#447a0b', '#9fd0f2', '#c81e42', '#b9c4ce', '#86568a', '#b5dc7a', '#1f2d3d', '#ff9fb3'] as const

export const partColour = (index: number) => palette[index % palette.length]!
