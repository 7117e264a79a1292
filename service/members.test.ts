/*
 * Holds the list of members the service is known to send against the application's own contracts,
 * path by path. The comparison runs once, while the module loads, and sorts what it finds into
 * three lists; each of the first three tests then reads one of them, so they share a result and
 * can run in any order. What is ours must also be named in docs/back-end.md. The last test stands
 * apart: it matches the screens that the end-to-end ways name against the route table.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { routeTable } from '@/shell/routeTable'
import { ways } from '../e2e/whole/ways'
import { repliesInContracts, type Members } from './testing/contracts'
import { knownReplies, type KnownMembers } from './testing/knownMembers'

const contracts = repliesInContracts()

/** What one has and the other lacks, each with its place. */
function compare(contract: Members, known: KnownMembers, place: string) {
  const found = { unknown: [] as string[], missing: [] as string[], ours: [] as string[] }
  // This direction catches a listed name that the contract lacks, down to its case. Marked names
  // are checked too, so a mark doesn't excuse a name the contract doesn't have.
  for (const name of known.keys()) if (!contract.has(name)) found.unknown.push(`${place} ${name}`)
  for (const [name, { isOptional, members }] of contract) {
    const entry = known.get(name)
    // A marked name has an entry, so the contract may require it. Only a name with no entry at all
    // has to be optional.
    if (!entry && !isOptional) found.missing.push(`${place} ${name}`)
    // The bare name goes in, without its place, because the page is searched for the name alone. A
    // member can thus stand here several times when several records hold it.
    if (!entry || entry.isOurs) found.ours.push(name)
    // An unlisted member is reported by its own name only. What lies inside it is neither compared
    // nor told, since there is nothing known to hold it against.
    if (!entry) continue
    const inner = compare(members, entry.members, `${place} ${name}`)
    found.unknown.push(...inner.unknown)
    found.missing.push(...inner.missing)
    found.ours.push(...inner.ours)
  }
  return found
}

/**
 * A listed path without a contract is compared with an empty map, so its outermost names all come
 * out as unknown instead of the lookup throwing. The walk follows the known paths: a contract
 * whose path isn't among them isn't compared.
 */
const comparisons = [...knownReplies].map(([path, known]) => ({
  path,
  ...compare(contracts.get(path) ?? new Map(), known, path),
}))

test('the list names only what the contracts have', () => {
  expect(comparisons.flatMap(({ unknown }) => unknown)).toEqual([])
})

test('what the service isn’t known to send is optional in the contracts', () => {
  expect(comparisons.flatMap(({ missing }) => missing)).toEqual([])
})

test('the page for the owner of a real back end names every member that is ours', () => {
  // Each piece runs from one top-level bullet to the next, so wrapped lines and indented bullets
  // stay with the bullet above them. The path is relative to the directory the tests are started
  // from.
  const lines = readFileSync('docs/back-end.md', 'utf8').split('\n- ')
  const unnamed = comparisons.flatMap(({ path, ours }) => {
    // The backticks are part of the search, so PAD/GetInitiativeList isn't found in a bullet that
    // names only PAD/GetInitiativeListForHeatmap. All bullets that name the path are joined, and a
    // member may be told in any one of them.
    const told = lines.filter((line) => line.includes(`\`${path}\``)).join('')
    return ours.filter((name) => !told.includes(`\`${name}\``)).map((name) => `${path} ${name}`)
  })
  expect(unnamed).toEqual([])
})

test('a walk opens every screen on the service’s members alone', () => {
  // Routes that lead elsewhere are left out, as they aren't expected among the ways.
  const screens = routeTable.filter(({ leadsTo }) => !leadsTo).map(({ name }) => name)
  const opened = Object.values(ways).flatMap((screens) => Object.keys(screens))
  // Sorting makes the order irrelevant but keeps duplicates: a screen named by two ways would
  // appear twice and fail, as would one that no way names.
  expect(opened.sort()).toEqual(screens.sort())
})
