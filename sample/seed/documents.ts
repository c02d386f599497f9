/**
 * Builds small PDF and SVG files in memory, as bytes that can be stored as documents. The PDF is
 * assembled as one string and encoded at the end, so its positions are counted in characters; they
 * match the bytes only while the text is ASCII.
 */
const encode = (text: string) => new TextEncoder().encode(text)

/** A PDF file with a few lines of text. */
export function pdfOf(...lines: string[]) {
  // Brackets and backslashes delimit or escape PDF strings, so they get a backslash.
  const text = `BT /F1 16 Tf 60 780 Td 24 TL ${lines.map(line => `(${line.replace(/[()\\]/g, '\\$&')}) Tj T*`).join(' ')} ET`
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>>',
    `<</Length ${text.length}>>stream\n${text}\nendstream`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>',
  ]
  let file = '%PDF-1.4\n'
  const offsets = objects.map((object, i) => {
    // The offset is read before the object is appended. The first is 9, the length of the header
    // line.
    const offset = file.length
    file += `${i + 1} 0 obj${object}endobj\n`
    return `${String(offset).padStart(10, '0')} 00000 n \n`
  })
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${offsets.join('')}`
  return encode(`${file}${table}trailer<</Size ${objects.length + 1}/Root 1 0 R>>\nstartxref\n${file.length}\n%%EOF`)
}

export const svgOf = (text: string) => encode(
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 600 300"><rect width="600" height="300" fill="#b25900"/><text x="300" y="160" fill="#fff" font-family="sans-serif" font-size="32" text-anchor="middle">${text}</text></svg>`,
)
