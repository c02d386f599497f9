/** The text colour for a background ("#rrggbb"): black or white, whichever has more contrast. */
export function textColourOn(colour: string) {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map(start => parseInt(colour.slice(start, start + 2), 16) / 255)
  const brightness = 0.2126 * red ** 2.2 + 0.7152 * green ** 2.2 + 0.0722 * blue ** 2.2
  return brightness > 0.18 ? '#000' : '#fff'
}
