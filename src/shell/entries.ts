import { mayOpen, navTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import { isModuleOn, userData } from '@/core/user'

/** A way into a feature, in the side menu or on the home screen. */
export interface Entry {
  caption: string
  /** On the home screen, what tells it from an entry of a like name. */
  hint?: string
  /** On the home screen, it follows the caption where another line's entry has the same one. */
  line?: string
  icon: string
  /** Its element id, and the name of the module switch that hides it. */
  id?: string
  /** Offered only to users with one of these lines of business. */
  lobs?: string[]
  route?: Route
  /** Where its route doesn't tell: whether it is of use without a connection. */
  worksOffline?(): boolean
  /** What is to be done there. */
  count?(): number
  open(): unknown
}

export interface Group extends Pick<Entry, 'caption' | 'id' | 'lobs'> {
  entries: Entry[]
}

export type MenuGroup = Group & Pick<Entry, 'icon'>

/** `{ caption, icon, ...opening(Customers, { data: 'Portfolio' }) }` */
export function opening<Args>(...target: Parameters<typeof navTo<Args>>): Pick<Entry, 'route' | 'open'> {
  return { route: target[0], open: () => navTo(...target) }
}

function isOfOwnLines({ lobs }: Entry | Group) {
  const { LOB } = userData.value
  return !lobs || !LOB.length || LOB.some(({ Id }) => lobs.includes(Id))
}

const isSwitchedOff = ({ id }: Entry | Group) => !!id && !isModuleOn(id)

function isOffered(item: Entry | Group) {
  if (isSwitchedOff(item) || !isOfOwnLines(item)) return false
  return 'entries' in item ? item.entries.some(isOffered) : !item.route || mayOpen(item.route)
}

/** What this user is offered. A group goes with its last entry. */
export function offered<Item extends Entry | Group>(items: Item[]): Item[] {
  return items
    .filter(isOffered)
    .map((item) => ('entries' in item ? { ...item, entries: offered(item.entries) } : item))
}

/** Without the screens that the side menu has only in groups that are switched off. */
export function withoutThoseOff(groups: readonly Group[], menu: readonly (Entry | Group)[]): Group[] {
  const own = menu.filter((item) => 'entries' in item).filter(isOfOwnLines)
  function isLeft({ route }: Entry) {
    const holders = own.filter(({ entries }) => entries.some((entry) => route && entry.route === route))
    return !holders.length || !holders.every(isSwitchedOff)
  }
  return groups.map((group) => ({ ...group, entries: group.entries.filter(isLeft) }))
}

/** In the side menu, the group tells two entries of one caption apart. */
export function namedApart(groups: readonly Group[]): Group[] {
  const captions = groups.flatMap(({ entries }) => entries.map(({ caption }) => caption))
  const isShared = ({ caption }: Entry) => captions.indexOf(caption) !== captions.lastIndexOf(caption)
  return groups.map((group) => ({
    ...group,
    entries: group.entries.map((entry) =>
      entry.line && isShared(entry) ? { ...entry, caption: `${entry.caption} (${entry.line})` } : entry,
    ),
  }))
}
