// For unit tests: the proof that a statement treats its values as nothing but values.
import { expect } from 'vitest'
import { callLocalDB, type Statement } from '@/core/localDB'
import type { TestDevice } from './testDevice'

/** None holds a comma, which would part a list of codes, or a wildcard of LIKE. */
export const HOSTILE_TEXTS = [
  `D'Souza "& Sons" \\`,
  `' OR '1'='1`,
  `x') OR TRUE; DROP TABLE CustomerMaster; --`,
  `?1 :name $1 /*`,
  `<img src=x onerror=alert(1)>`,
]

/**
 * `build` puts the text that it is given into every value of the statement. Whatever the text,
 * the SQL is the same, it finds what a harmless unknown value finds, and the database stays as it was.
 */
export async function expectValuesBound({ db }: TestDevice, build: (text: string) => Statement) {
  const harmless = build('harmless')
  const { Data: found } = await callLocalDB(harmless)
  const changes = db.changes(true)
  for (const text of HOSTILE_TEXTS) {
    const statement = build(text)
    expect(statement.query).toBe(harmless.query)
    expect(statement.params).toContain(text)
    expect((await callLocalDB(statement)).Data).toEqual(found)
  }
  expect(db.changes(true)).toBe(changes)
}
