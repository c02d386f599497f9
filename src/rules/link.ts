/** What was typed as an address, such as "www.klub.hr", as a link that leads there. */
export const linkTo = (typed: string) => {
  const address = typed.trim()
  return !address || /^(https?:|mailto:|tel:|\/)/i.test(address) ? address : `https://${address}`
}
