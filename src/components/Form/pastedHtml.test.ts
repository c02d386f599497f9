/*
 * Compares pasted HTML with what the editor receives, for tables, mails, pictures and the editor's
 * own text.
 */
import { expect, it } from 'vitest'
import { pastedHtml } from './pastedHtml'

const table = (...rows: string[]) => `<table><tbody>${rows.map(row => `<tr>${row}</tr>`).join('')}</tbody></table>`

// Each cell adds a space after it, and each block inside a cell adds another, hence the double
// spaces in the second case. The empty row of the sheet gives no line at all.
it.each([
  ['a sheet', table('<td>Ana</td><td><b>6:2</b></td>', '<td></td><td></td>', '<td>Mia</td><td>2:6</td>'), '<p>Ana <b>6:2</b> </p><p>Mia 2:6 </p>'],
  ['a document’s table', table('<td><p>Ana</p></td><td><p>Kolar</p></td>'), '<p>Ana  Kolar  </p>'],
  ['a mail', table(`<td>Pozdrav</td><td>${table('<td>Ana</td><td>Kolar</td>')}</td>`), '<div>Pozdrav</div><div><p>Ana Kolar </p></div>'],
  ['pictures', '<p>a<img src="file:///C:/clip.png"><img src="cid:1"><img src="https://example.com/b.png">c</p>', '<p>a<img src="https://example.com/b.png">c</p>'],
  ['a picture alone', '<img src="https://example.com/b.png"><!--EndFragment-->', '<img src="https://example.com/b.png"><!--EndFragment--><p></p>'],
  ['the editor’s own text', '<meta charset="utf-8"><p data-pm-slice="1 1 []">Finale</p>', '<p data-pm-slice="1 1 []">Finale</p>'],
])('%s is pasted', (_, copied, pasted) => expect(pastedHtml(copied)).toBe(pasted))
