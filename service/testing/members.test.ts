import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { routeTable } from '@/shell/routeTable'
import { ways } from '../../e2e/whole/ways'
import { repliesInContracts, type Members } from './contracts'
import { knownReplies, type KnownMembers } from './knownMembers'
import { ownMembers, withPoints } from './ownMembers'

const contracts = repliesInContracts()
const ownOf = (path: string) => [...ownMembers(contracts.get(path)!, knownReplies.get(path)!, path)]

const unknownIn = (known: KnownMembers, contract: Members | undefined, place: string): string[] =>
  [...known].flatMap(([name, { members }]) => {
    const here = `${place} ${name}`
    const member = contract?.get(name)
    return member ? unknownIn(members, member.members, here) : here
  })

test('the list names only what the contracts have', () => {
  expect([...knownReplies].flatMap(([path, known]) => unknownIn(known, contracts.get(path), path))).toEqual(
    [],
  )
})

test('what the service isn’t known to send is optional in the contracts, or marked as needed in the list', () => {
  const odd = [...knownReplies.keys()]
    .flatMap(ownOf)
    .filter(({ isOptional, isMarked }) => isOptional === isMarked)
  expect(odd).toEqual([])
})

const neverNullIn = (contract: Members, place: string): string[] =>
  [...contract].flatMap(([name, { lacksNull, members }]) => {
    const here = `${place} ${name}`
    return [...(lacksNull ? [here] : []), ...neverNullIn(members, here)]
  })

test('what a reply may leave out may also be null, so that the compiler asks each user of it', () => {
  expect([...contracts].flatMap(([path, contract]) => neverNullIn(contract, path))).toEqual([])
})

test('the page for the owner of a real back end tells what is ours: run this with `-u`, and it does', async () => {
  const page = 'docs/back-end.md'
  await expect(withPoints(readFileSync(page, 'utf8'), ownOf)).toMatchFileSnapshot(`../../${page}`)
})

test('a walk opens every screen on the service’s members alone', () => {
  const screens = routeTable.filter(({ leadsTo }) => !leadsTo).map(({ name }) => name)
  const opened = Object.values(ways).flatMap((screens) => Object.keys(screens))
  expect(opened.sort()).toEqual(screens.sort())
})
