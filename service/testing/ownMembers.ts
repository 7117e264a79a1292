// For tests: what the contracts have beyond the list of the service's members, and how the page for its owner tells it.
import type { Members } from './contracts'
import type { KnownMembers } from './knownMembers'
import { members } from './members'

interface OwnMember {
  name: string
  /** The path, and the records that it is in. */
  place: string
  isOptional: boolean
  /** The list has it with a `+`. */
  isMarked: boolean
}

/** Within one reply, whose path is the first `place`. */
export function* ownMembers(contract: Members, known: KnownMembers, place: string): Generator<OwnMember> {
  for (const [name, { isOptional, members }] of contract) {
    const entry = known.get(name)
    if (!entry || entry.isOurs) yield { name, place, isOptional, isMarked: !!entry }
    if (entry) yield* ownMembers(members, entry.members, `${place} ${name}`)
  }
}

const quoted = (names: string[]) => names.map((name) => `\`${name}\``).join(', ')

/** "needs `A`; may have `B`, `C`", sorted, since the compiler gives members in an order that changes. */
function toldOf(own: OwnMember[]) {
  const told = (verb: string, members: OwnMember[]) =>
    members.length ? [`${verb} ${quoted([...new Set(members.map(({ name }) => name))].sort())}`] : []
  const needed = own.filter(({ isOptional }) => !isOptional)
  const further = own.filter(({ isOptional }) => isOptional)
  return [...told('needs', needed), ...told('may have', further)].join('; ')
}

const LINES = /\S.{0,110}(?= |$)/g

/** A folder's points on the page. Paths with the same members share one. */
function pointsOf(folder: string, ownOf: (path: string) => OwnMember[]) {
  const points = new Map<string, string[]>()
  for (const path of Object.keys(members[folder]!)) {
    const told = toldOf(ownOf(path))
    if (told) points.set(told, [...(points.get(told) ?? []), path])
  }
  return [...points].map(([told, paths]) => `- ${quoted(paths)}: ${told}.`.match(LINES)!.join('\n  '))
}

/** Writes the points anew at the end of each folder's section. */
export const withPoints = (page: string, ownOf: (path: string) => OwnMember[]) =>
  Object.keys(members).reduce((written, folder) => {
    const start = written.indexOf(`**\`${folder}\`** calls`)
    if (start < 0) throw new Error(`The page has no section for ${folder}.`)
    const [section] = /^[^]+?(?=\n\n\*\*|\n$)/.exec(written.slice(start))!
    const head = section.split(/\n+- `/)[0]!
    const points = pointsOf(folder, ownOf).join('\n')
    const gap = head.includes('\n- ') ? '\n' : '\n\n'
    return written.replace(section, points ? head + gap + points : head)
  }, page)
