import { Config } from './Config'
import { goOn } from './failures'
import { callLocalDB, type Statement } from './localDB'

type Row<Code extends string, Name extends string> = { [member in Code | Name]?: string | null }

/**
 * Fills in the names that the service has left out, as far as the device knows them: one look for all the rows.
 * `query` selects `Code` and `Name`. Where nobody knows a name it stays out, and the screens show the code.
 */
export async function fillNames<Code extends string, Name extends string>(
  rows: readonly Row<Code, Name>[],
  [code, name]: readonly [Code, Name],
  query: (codes: string[]) => Statement,
) {
  const nameless = rows.filter((row) => row[code] && !row[name])
  if (!nameless.length || !Config.isApp) return
  const codes = [...new Set(nameless.map((row) => String(row[code])))]
  const known = await callLocalDB<{ Code: string; Name: string }>(query(codes), () => {}).catch(goOn)
  const names = new Map(known?.Data.map(({ Code, Name }) => [String(Code), Name]))
  for (const row of nameless as { [member in Name]?: string | null }[])
    row[name] = names.get(String((row as Row<Code, Name>)[code])) ?? row[name]
}
