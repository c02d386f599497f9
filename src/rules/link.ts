/** The link for an address as a user typed it, such as "www.klub.hr" or "info@klub.hr". */
export function linkTo(typed: string) {
  const address = typed.trim()
  if (!address || /^(https?:|mailto:|tel:|\/)/i.test(address)) return address
  return /^[^\s@/:]+@[^\s@/]+$/.test(address) ? `mailto:${address}` : `https://${address}`
}
