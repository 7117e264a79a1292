import type { Database, Sqlite3Static } from '@sqlite.org/sqlite-wasm'
import type { LongTexts } from './longTexts'
import {
  HAS_LONG_TEXTS,
  NEW_ROW,
  SCHEMA_VERSION,
  namesOf,
  outboundTables,
  tables,
  type ColumnType,
  type MasterTable,
  type OutboundTable,
  type TableName,
} from './schema'
import type { Statement, Value } from './sql'

/** Names compare as SQLite compares them: without regard to case. */
function known<Name extends string>(names: Name[], wanted: string, what: string): Name {
  const name = names.find((name) => name.toLowerCase() === wanted.trim().toLowerCase())
  if (!name) throw new Error(`There is no ${what} ${wanted}.`)
  return name
}

export const tableNamed = (name: string) => known(namesOf(tables), name, 'table')

const columnNamed = (table: TableName, name: string) =>
  known(namesOf(tables[table].columns), name, `column of ${table} named`)

function stored(value: unknown, type: ColumnType | undefined): Value {
  if (value == null) return null
  if (typeof value === 'object') return JSON.stringify(value)
  return type === 'number' && typeof value === 'number' ? value : String(value)
}

const definitionOf = ([name, type]: [string, ColumnType]) =>
  `${name} ${type === 'number' ? 'NUMERIC' : 'TEXT'}`

/** Told by a build before version 10 that the host has put back, where a change would lose the photos. */
const NEEDS_NEWER = 'This record can be changed again after the next update of Tova.'

/** A full phone has no room for such work, and has its data all the same. */
export function tidyUp(work: () => void) {
  try {
    work()
  } catch (error) {
    console.warn(error)
  }
}

const draftOf = (table: MasterTable) => `${table}_Draft`

/** The database. Every method does all of its work at once, so no two of them ever interleave. */
export class Store {
  /** There was no database yet, or the browser has thrown the last one away, as a private window does. */
  readonly isNew: boolean

  constructor(
    private readonly sqlite: Sqlite3Static,
    private readonly db: Database,
  ) {
    this.isNew = !this.version()
    this.transaction(() => this.migrate())
  }

  private version = () => Number(this.db.selectValue('PRAGMA user_version'))

  /** Writes nothing where nothing has changed: on a full phone the database must open all the same. */
  private migrate() {
    this.run('CREATE TABLE IF NOT EXISTS Counter (Name TEXT PRIMARY KEY, Value INTEGER)')
    for (const table of namesOf(tables)) {
      this.createTable(table, table)
      const present = this.db.selectValues('SELECT name FROM pragma_table_info(?)', [table])
      const missing = Object.entries(tables[table].columns).filter(([name]) => !present.includes(name))
      for (const column of missing) this.run(`ALTER TABLE ${table} ADD COLUMN ${definitionOf(column)}`)
      this.createIndexes(table)
    }
    for (const table of namesOf(outboundTables)) this.keepWhole(table)
    if (this.version() < SCHEMA_VERSION) this.run(`PRAGMA user_version = ${SCHEMA_VERSION}`)
  }

  /**
   * A row's long texts leave with it. Their marks stay until the next row leaves, so that a build which knows only the
   * marks can't put them into the place of the texts when it saves the row anew.
   */
  private keepWhole(table: OutboundTable) {
    // The first build with long texts saves their rows without this value.
    this.run(`UPDATE ${table} SET Is_Superseded = ${HAS_LONG_TEXTS}
      WHERE Is_Superseded = 0 AND TEMP_REQUEST_CODE IN (SELECT TEMP_REQUEST_CODE FROM LongTexts)`)
    // BEFORE, since versions 10 and 11, put back, make triggers of their own that would remove the marks: they then find none.
    this.run(`CREATE TRIGGER IF NOT EXISTS ${table}_Kept BEFORE DELETE ON ${table} BEGIN
        DELETE FROM LongTexts WHERE TEMP_REQUEST_CODE = '';
        UPDATE LongTexts SET TEMP_REQUEST_CODE = '', Text = NULL WHERE TEMP_REQUEST_CODE = OLD.TEMP_REQUEST_CODE;
      END`)
    const columns = Object.entries(tables[table].columns).filter(([, type]) => type === 'json')
    for (const [column] of columns) {
      this.run(`CREATE TRIGGER IF NOT EXISTS ${table}_${column}_Kept BEFORE INSERT ON ${table}
        WHEN EXISTS (SELECT 1 FROM LongTexts WHERE TEMP_REQUEST_CODE = '' AND instr(NEW.${column}, Mark))
        BEGIN SELECT RAISE(ABORT, '${NEEDS_NEWER}'); END`)
    }
  }

  private createTable(table: TableName, name: string) {
    const { columns, key } = tables[table]
    const parts = [...Object.entries(columns).map(definitionOf), ...(key ? [`PRIMARY KEY (${key})`] : [])]
    this.run(`CREATE TABLE IF NOT EXISTS ${name} (${parts})`)
  }

  private createIndexes(table: TableName) {
    for (const columns of tables[table].indexes ?? []) {
      this.run(`CREATE INDEX IF NOT EXISTS ${table}_${columns.join('_')} ON ${table} (${columns})`)
    }
  }

  /** All of it happens, or none; also when the phone dies in the middle. */
  transaction<T>(work: () => T): T {
    return this.db.transaction(work)
  }

  run(query: string, params: Value[] = []) {
    this.db.exec(query, params.length ? { bind: params } : {})
  }

  select<Row>({ query, params }: Statement): Row[] {
    const statement = this.db.prepare(query)
    try {
      if (!this.sqlite.capi.sqlite3_stmt_readonly(statement)) throw new Error('A select may not write.')
      if (params.length) statement.bind(params)
      // Read once: `get({})` would fetch the names anew for every row.
      const names = statement.getColumnNames()
      const rows: Row[] = []
      while (statement.step()) {
        const row: Record<string, unknown> = {}
        names.forEach((name, index) => (row[name] = statement.get(index)))
        rows.push(row as Row)
      }
      return rows
    } finally {
      statement.finalize()
    }
  }

  delete(table: TableName, { query, params }: Statement) {
    this.run(`DELETE FROM ${table} WHERE ${query}`, params)
  }

  private assignmentsOf(table: TableName, data: object) {
    const given = Object.entries(data).filter(([, value]) => value !== undefined)
    return given.map(([name, value]) => {
      const column = columnNamed(table, name)
      return [column, stored(value, tables[table].columns[column])] as const
    })
  }

  /** A member that is no column is an error: dropped, it would be missing from the request that goes out. */
  insert(table: TableName, data: object, wantReplace = false) {
    const blank = table in outboundTables ? NEW_ROW : {}
    const row = new Map([...this.assignmentsOf(table, blank), ...this.assignmentsOf(table, data)])
    const columns = [...row.keys()]
    this.run(
      `${wantReplace ? 'REPLACE' : 'INSERT'} INTO ${table} (${columns}) VALUES (${columns.map(() => '?')})`,
      [...row.values()],
    )
  }

  /** Apart from the row of their request, which SQLite writes anew whenever its state changes. */
  insertLongTexts(longTexts: LongTexts, code: string) {
    for (const [mark, bytes] of longTexts)
      this.db.exec('INSERT INTO LongTexts VALUES (?, ?, CAST(? AS TEXT))', { bind: [mark, code, bytes] })
  }

  longText = (mark: string): string | undefined =>
    this.db.selectValue('SELECT Text FROM LongTexts WHERE Mark = ?', mark, this.sqlite.capi.SQLITE_TEXT)

  update(table: TableName, data: object, { query, params }: Statement) {
    const changes = this.assignmentsOf(table, data)
    this.run(`UPDATE ${table} SET ${changes.map(([column]) => `${column} = ?`)} WHERE ${query}`, [
      ...changes.map(([, value]) => value),
      ...params,
    ])
  }

  /** Writes downloaded rows. What a newer service sends beyond the schema is passed over. */
  fill(table: MasterTable, rows: object[], into: string = table) {
    const columns = Object.entries(tables[table].columns)
    const statement = this.db.prepare(
      `REPLACE INTO ${into} (${columns.map(([name]) => name)}) VALUES (${columns.map(() => '?')})`,
    )
    try {
      for (const row of rows) {
        statement.bind(columns.map(([name, type]) => stored(Reflect.get(row, name), type))).stepReset()
      }
    } finally {
      statement.finalize()
    }
  }

  // A download takes many steps, between which the user reads and saves. So it goes into drafts
  // that nobody reads, and these take the place of the tables in one step.

  beginDraft(table: MasterTable) {
    this.dropDraft(table)
    this.createTable(table, draftOf(table))
  }

  fillDraft(table: MasterTable, rows: object[]) {
    this.fill(table, rows, draftOf(table))
  }

  publishDraft(table: MasterTable) {
    this.run(`DROP TABLE ${table}; ALTER TABLE ${draftOf(table)} RENAME TO ${table}`)
    this.createIndexes(table)
  }

  dropDraft(table: MasterTable) {
    this.run(`DROP TABLE IF EXISTS ${draftOf(table)}`)
  }

  /** The time in milliseconds, but never a code that was given before, whatever the clock does. */
  nextRequestCode(): string {
    const code = this.db.selectValue(
      `INSERT INTO Counter VALUES ('TEMP_REQUEST_CODE', ?)
       ON CONFLICT DO UPDATE SET Value = max(excluded.Value, Value + 1) RETURNING Value`,
      [Date.now()],
    )
    return String(code)
  }

  /** The counter stays: the service remembers the codes that it has seen from this device. */
  empty() {
    this.transaction(() => {
      const names = this.db.selectValues("SELECT name FROM sqlite_schema WHERE type = 'table'")
      for (const name of names) if (name !== 'Counter') this.run(`DROP TABLE ${name}`)
      this.migrate()
    })
    // Or the last user's rows would lie in the free pages of the next one's export.
    this.run('VACUUM')
  }

  /**
   * Gives the phone the pages back in which photos have lain. Half of them are always free: the next download needs them
   * for its drafts.
   */
  shrink() {
    const [free, all] = ['freelist_count', 'page_count'].map((name) =>
      Number(this.db.selectValue(`PRAGMA ${name}`)),
    )
    if (free! > (2 / 3) * all!) this.run('VACUUM')
  }

  export(): Uint8Array<ArrayBuffer> {
    return this.sqlite.capi.sqlite3_js_db_export(this.db)
  }
}
