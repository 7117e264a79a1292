import type { UserRecord } from './userRecord'

type Segment<S> = S extends `:${infer Name}?`
  ? { [N in Name]?: string }
  : S extends `:${infer Name}`
    ? { [N in Name]: string }
    : unknown

/** The arguments that a pattern names: "/Portfolio/:id" gives `{ id: string }`; ":data?" may be left out. */
type ArgumentsOf<Pattern> = Pattern extends `${infer Head}/${infer Rest}`
  ? Segment<Head> & ArgumentsOf<Rest>
  : Segment<Pattern>

export interface Route<Args = unknown> {
  name: string
  pattern: string
  screen: () => Promise<unknown>
  /** Who may open it; everybody when absent. */
  isFor?: (user: UserRecord) => boolean
  /** The name of the route that opens in its place. */
  leadsTo?: string
  /** Never set: it carries the type of the arguments. */
  args?: Args
}

/** Exported from a feature's `routes.ts`, a route is in the table: nothing else registers it. */
export function defineRoute<Pattern extends `/${string}`>(
  name: string,
  pattern: Pattern,
  screen: () => Promise<unknown>,
  isFor?: Route['isFor'],
): Route<ArgumentsOf<Pattern>> {
  return { name, pattern, screen, isFor }
}

/** A name and address without a screen of its own: the target opens in its place. */
export const defineForward = (name: string, pattern: `/${string}`, target: Route): Route => ({
  ...target,
  name,
  pattern,
  leadsTo: target.name,
})
