/** Black or white, whichever reads better on a colour in the form "#rrggbb". */
export function inkOn(colour: string) {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map(place => parseInt(colour.slice(place, place + 2), 16) / 255)
  const brightness = 0.2126 * red ** 2.2 + 0.7152 * green ** 2.2 + 0.0722 * blue ** 2.2
  return brightness > 0.18 ? '#000' : '#fff'
}
