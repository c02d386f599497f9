/*
 * Keeps the documents of leagues and tournaments, lists them and sends them as downloads. An
 * upload passes through defaults, which reads the file, then check, which refuses a missing one,
 * and create, which completes the title. Who may write is decided by functions that other modules
 * register here, so these must be registered before the first write.
 */
import { publicRoutes, resource, signedInUsers, text, Upload, type Call } from '../engine'
import { documents, type DocumentRow } from '../tables/documents'

type Owner = 'league_id' | 'tournament_id'

/**
 * Filled through registerDocumentManagers while modules load, so this module needn't import those
 * that own the documents.
 */
const managers: Partial<Record<Owner, (id: number, call: Call) => boolean>> = {}

/** Registers who may change the documents of leagues or of tournaments. */
export const registerDocumentManagers = (owner: Owner, manages: (id: number, call: Call) => boolean) => {
  managers[owner] = manages
}

/**
 * Without a league, the function for tournaments decides. If none is registered for the owner, the
 * answer is false.
 */
const mayWrite = ({ league_id, tournament_id }: DocumentRow, call: Call) =>
  (league_id ? managers.league_id?.(league_id, call) : managers.tournament_id?.(tournament_id ?? 0, call)) ?? false

/**
 * The name is encoded because it becomes part of a path: "a b.pdf" gives "a%20b.pdf".
 */
const showDocument = ({ id, title, name }: DocumentRow) => ({ id, title, path: `/files/documents/${id}/${encodeURIComponent(name)}` })

/**
 * A document has to match each given key. An empty object would match all documents.
 */
export const documentsOf = (owner: Partial<Record<Owner, number>>) =>
  documents.where(row => Object.entries(owner).every(([key, id]) => row[key as Owner] === id)).map(showDocument)

resource<DocumentRow>({
  paths: ['document', 'league/:league_id/document', 'tournament/:tournament_id/document'],
  table: documents,
  everyClub: true,
  show: showDocument,
  readers: signedInUsers,
  may: { create: mayWrite, delete: mayWrite },
  fields: { title: text },
  defaults({ body: { file } }) {
    // Without an upload the name stays empty, and that is what check looks for.
    const isFile = file instanceof Upload
    return { league_id: null, tournament_id: null, title: '', name: isFile ? file.name : '', type: isFile ? file.type : '', bytes: isFile ? file.bytes : new Uint8Array() }
  },
  check: document => (document.name ? {} : { file: [{ hr: 'Odaberite dokument.', en: 'Choose a document.' }] }),
  create(save) {
    const document = save()
    // An empty title takes the file name, so lists have something to show.
    document.title ||= document.name
    return document
  },
})

publicRoutes({
  'GET files/documents/:id/:name': call => {
    // The id alone finds the document. The name in the path isn't compared.
    const { name, type, bytes } = documents.need(call.id())
    // "attachment" makes browsers save the file, and filename* carries names with letters such as
    // "č".
    return new Response(bytes, {
      headers: { 'Content-Type': type || 'application/octet-stream', 'Content-Disposition': `attachment; filename*=UTF-8''${encodeURIComponent(name)}` },
    })
  },
})
