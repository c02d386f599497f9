/** One line with the content of all cells, or a block for each cell if they hold tables themselves, as in mails. */
function linesOf(row: HTMLTableRowElement) {
  const cells = [...row.cells]
  if (row.querySelector('table')) {
    return cells.map(cell => {
      const block = document.createElement('div')
      block.append(...cell.childNodes)
      return block
    })
  }
  const line = document.createElement('p')
  cells.forEach(cell => line.append(...cell.childNodes, ' '))
  for (const block of line.querySelectorAll('p, div, h1, h2, h3, h4, h5, h6, ul, ol, li, br')) block.replaceWith(...block.childNodes, ' ')
  return line.textContent.trim() || line.querySelector('img') ? [line] : []
}

/**
 * Prepares copied HTML for the editor, which has no tables: each row becomes a line. Pictures that only the copying device
 * can open are left out.
 */
export function pastedHtml(html: string) {
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  for (const image of body.querySelectorAll('img')) {
    if (!/^https?:/i.test(image.getAttribute('src') ?? '')) image.remove()
  }
  // Outer tables come first. Their lines still contain the inner tables, which are replaced next.
  for (const table of body.querySelectorAll('table')) {
    table.replaceWith(...(table.caption?.childNodes ?? []), ...[...table.rows].flatMap(linesOf))
  }
  const pasted = body.innerHTML
  // The editor selects a picture at the end, and the next letter would replace it.
  return /<img[^>]*>(<!--.*?-->|<\/[^>]*>|\s)*$/.test(pasted) ? `${pasted}<p></p>` : pasted
}
