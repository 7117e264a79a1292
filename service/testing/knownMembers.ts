// For tests: the list of the service's members, as a tree.
import { members } from './members'

export interface Known {
  /** Not the service's own, but needed. */
  isOurs: boolean
  members: KnownMembers
}
export type KnownMembers = Map<string, Known>

/** Takes its words away up to the end of the record. */
function readRecord(words: string[]): KnownMembers {
  const record: KnownMembers = new Map()
  let last: Known | undefined
  for (let word = words.shift(); word && word !== '}'; word = words.shift()) {
    if (word === '{') last!.members = readRecord(words)
    else record.set(word.replace('+', ''), (last = { isOurs: word.startsWith('+'), members: new Map() }))
  }
  return record
}

export const knownReplies = new Map(
  Object.values(members)
    .flatMap((paths) => Object.entries(paths))
    .map(([path, text]) => [path, readRecord(text.match(/[^\s{}]+|[{}]/g)!)]),
)
