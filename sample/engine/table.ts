import { fail } from './failure'

export interface Row {
  id: number
}

const tables: { clear(): void }[] = []

/** A table in memory. Rows stay in the order in which they were added. */
export class Table<R extends Row> {
  private readonly byId = new Map<number, R>()
  private nextId: number

  constructor(private readonly firstId = 1) {
    this.nextId = firstId
    tables.push(this)
  }

  get rows(): R[] {
    return [...this.byId.values()]
  }

  /** Adds a row. Without an id it gets the next free one. */
  add(fields: Omit<R, 'id'> & { id?: number }): R {
    const row = { ...fields, id: fields.id ?? this.nextId } as R
    this.nextId = Math.max(this.nextId, row.id + 1)
    this.byId.set(row.id, row)
    return row
  }

  get(id: number | null | undefined): R | undefined {
    return id === null || id === undefined ? undefined : this.byId.get(id)
  }

  /** Returns the row, or fails with 404. */
  need(id: number): R {
    return this.byId.get(id) ?? fail(404, 'nemaPodataka')
  }

  where(test: (row: R) => boolean): R[] {
    return this.rows.filter(test)
  }

  first(test: (row: R) => boolean): R | undefined {
    return this.rows.find(test)
  }

  remove(id: number) {
    this.byId.delete(id)
  }

  clear() {
    this.byId.clear()
    this.nextId = this.firstId
  }
}

export const clearTables = () => tables.forEach(table => table.clear())
