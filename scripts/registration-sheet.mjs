// Writes the spreadsheet with which a club registers many players at once: a sheet with headings, and a second one with three examples.
import { fileURLToPath } from 'node:url'
import writeXlsxFile from 'write-excel-file/node'

const columns = ['first_name', 'last_name', 'email', 'gender', 'birth_date', 'city', 'phone']
const examples = [
  ['Ana', 'Primjer', 'ana.primjer@example.com', 'F', '1990-05-31', 'Zagreb', '0915550101'],
  ['Ivan', 'Ogledni', 'ivan.ogledni@example.com', 'M', '1984-11-02', 'Samobor', '0925550102'],
  ['Mia', 'Uzorak', 'mia.uzorak@example.com', 'F', '2012-02-14', 'Velika Gorica', '0955550103'],
]

const text = value => ({ type: String, value })
const heading = value => ({ ...text(value), fontWeight: 'bold', backgroundColor: '#e8f5fd' })

/** A text cell. A number cell would remove the leading zero of a phone number. */
const phone = (value = null) => ({ ...text(value), format: '@' })
/** Enough rows for the members of the largest clubs. */
const emptyRows = Array(3000).fill([...columns.slice(1).map(() => null), phone()])

const sheet = (name, rows) => ({
  sheet: name,
  data: [columns.map(heading), ...rows],
  columns: [14, 16, 30, 9, 13, 18, 16].map(width => ({ width })),
  stickyRowsCount: 1,
})

const exampleRows = examples.map(example => [...example.slice(0, -1).map(text), phone(example.at(-1))])
await writeXlsxFile([sheet('Igrači', emptyRows), sheet('Primjer', exampleRows)]).toFile(fileURLToPath(new URL('../public/BulkPlayerRegistration.xlsx', import.meta.url)))
