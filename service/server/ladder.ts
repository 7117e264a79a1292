// The monthly plans' way up the sales tree. A chain of persons (approvals.ts) can't carry them: every location
// has a plan of its own, and a manager decides on all the locations under him before he submits his.
import type { Company, Day, Employee } from '../company'
import { featureState, forbid, refuse, type Asker } from './handler'
import { businessOf, holderAt, holds, type Business, type Place, type PlaceLevel } from './places'

/** "submitted" waits for the parent's decision; "approved" for the submit at the top, which makes it "completed". */
export type Stage = 'new' | 'saved' | 'submitted' | 'approved' | 'rejected' | 'completed'

export interface Standing {
  stage: Stage
  /** Why it was sent back; empty at every other stage. */
  reason: string
  since: Day
}

export interface Decision {
  code: string
  verdict: 'pending' | 'approved' | 'rejected'
  reason?: string
}

export interface LadderRules {
  /** The domestic role that decides at each level; its IB/EX twin does so for that business. The highest level is the top. */
  deciders: Partial<Record<PlaceLevel, string>>
  needsReason: boolean
  /** Only the territories that have submitted take part, and the locations above them. */
  isVoluntary?: boolean
  /** A manager may take a rejection back, until the location has worked on its plan again. */
  mayTakeBack?: boolean
}

interface Change {
  child: Place
  stage: Stage
  reason: string
}

export const FIELD_MANAGERS = { Region: 'RSM', Zone: 'ZM', AllIndia: 'DS' }

const OPEN: Stage[] = ['new', 'saved', 'rejected']
const AGREED: Stage[] = ['approved', 'completed']

/** One month of one business. */
export class Ladder {
  private readonly standings = new Map<Place, Standing>()
  /** Worked on since their stage was last set. */
  private readonly touched = new Set<Place>()

  constructor(
    private readonly rules: LadderRules,
    private readonly company: Company,
    readonly business: Business,
    readonly month: string,
  ) {}

  standingOf = (place: Place): Standing =>
    this.standings.get(place) ?? { stage: 'new', reason: '', since: this.company.today }

  stageOf = (place: Place) => this.standingOf(place).stage

  /** Its own staff can still work on it. */
  isOpen = (place: Place) => OPEN.includes(this.stageOf(place))

  isAgreed = (place: Place) => AGREED.includes(this.stageOf(place))

  /** Where its own staff find it, and so every manager above them. */
  listOf(place: Place) {
    if (this.isOpen(place)) return 'MyPending'
    return this.stageOf(place) === 'completed' ? 'Completed' : 'InProgress'
  }

  takesPart(place: Place): boolean {
    if (!this.rules.isVoluntary) return true
    if (place.level === 'Territory') return !['new', 'saved'].includes(this.stageOf(place))
    return place.children.some((child) => this.takesPart(child))
  }

  childrenOf = (place: Place) => place.children.filter((child) => this.takesPart(child))

  /** As its parent's manager sees it: one that has not submitted yet is pending too. */
  verdictOn(place: Place): Decision['verdict'] {
    if (this.isAgreed(place)) return 'approved'
    return this.stageOf(place) === 'rejected' ? 'rejected' : 'pending'
  }

  isManager(user: Employee, place: Place) {
    const role = this.rules.deciders[place.level]
    return !!role && holds(user, this.roleOfBusiness(role), place)
  }

  /** The location's own manager, until he has submitted. */
  mayDecide = (user: Employee, place: Place) => this.isManager(user, place) && this.isOpen(place)

  /** A territory is planned by its seller or by his regional manager. */
  isPlanner = (user: Employee, territory: Place) =>
    holds(user, this.roleOfBusiness('TI'), territory) ||
    (territory.level === 'Territory' && this.isManager(user, territory.parent!))

  /** A territory's seller, or the manager of any other location. */
  staffOf(place: Place) {
    const role = place.level === 'Territory' ? 'TI' : this.rules.deciders[place.level]
    return role ? holderAt(this.company, this.roleOfBusiness(role), place) : undefined
  }

  /**
   * Who must act on it next; of a completed one, who completed it. Where several hold a post, an open task lies with
   * the one who looks at it.
   */
  lyingWith(place: Place, viewer: Employee): Employee | undefined {
    // A late plan beside a completed one has opened the tasks above both again.
    if (this.stageOf(place) === 'completed') return this.staffOf(this.topAbove(place))
    const above = this.deciderAbove(place)
    if (above && !this.isOpen(place)) return this.lyingWith(above, viewer)
    return viewer.otherRoles.some(({ role }) => holds(viewer, role, place)) ? viewer : this.staffOf(place)
  }

  /** Call it before a territory's plan is changed: it refuses a stranger, and a plan that is no longer open. */
  save(user: Employee, territory: Place) {
    this.checkPlanner(user, territory)
    this.begin(territory)
  }

  /** Either all the decisions are taken or none. */
  decide(user: Employee, parent: Place, decisions: readonly Decision[]) {
    this.checkManager(user, parent)
    const changes = decisions.flatMap((decision) => this.changeBy(parent, decision))
    for (const { child, stage, reason } of changes) this.set(child, stage, reason)
    this.begin(parent)
  }

  /** Of a territory by its planner; of any other location by its manager, once he has approved all under it. */
  submit(user: Employee, place: Place) {
    if (place.level === 'Territory') this.checkPlanner(user, place)
    else this.checkApproved(user, place)
    this.passUp(place)
    // A plan that comes late, after a reopening or as an addition, needs its managers once more.
    for (let above = place.parent; above; above = above.parent) {
      if (!this.isOpen(above)) this.set(above, 'saved')
    }
  }

  /** For a manager's path, through which no territory may pass without its plan. */
  submitApproved(user: Employee, place: Place) {
    this.checkManager(user, place)
    this.submit(user, place)
  }

  /** For samples: no right is checked. */
  set(place: Place, stage: Stage, reason = '', since = this.company.today) {
    // Another reason alone doesn't end what its staff have begun.
    if (stage !== this.stageOf(place)) this.touched.delete(place)
    this.standings.set(place, { stage, reason, since })
  }

  /** For samples: the location has submitted, with everything under it approved. At the top, that completes it. */
  playSubmit(place: Place, day = this.company.today) {
    if (place.level !== 'Territory' && !this.rules.deciders[place.level]) {
      for (const child of place.children) this.playSubmit(child, day)
      return
    }
    for (const below of descendantsOf(place)) this.set(below, 'approved', '', day)
    this.passUp(place, day)
  }

  /** For samples: the territory and the locations above it stay open, and every location beside them has submitted. */
  playAllBut(territory: Place, day = this.company.today) {
    for (let open = territory; open.parent; open = open.parent) {
      for (const beside of open.parent.children) if (beside !== open) this.playSubmit(beside, day)
    }
  }

  private roleOfBusiness = (role: string) => (this.business === 'ibex' ? `${role}_IBEX` : role)

  private begin(place: Place) {
    if (this.stageOf(place) === 'new') this.set(place, 'saved')
    this.touched.add(place)
  }

  private mayTakeBack = (place: Place) =>
    !!this.rules.mayTakeBack && this.stageOf(place) === 'rejected' && !this.touched.has(place)

  /** None for the highest one that has a decider. */
  private deciderAbove = ({ parent }: Place) =>
    parent && this.rules.deciders[parent.level] ? parent : undefined

  private topAbove(place: Place): Place {
    const above = this.deciderAbove(place)
    return above ? this.topAbove(above) : place
  }

  private passUp(place: Place, day = this.company.today) {
    if (this.deciderAbove(place)) return this.set(place, 'submitted', '', day)
    const agreed = descendantsOf(place).filter((below) => this.stageOf(below) === 'approved')
    for (const completed of [place, ...agreed]) this.set(completed, 'completed', '', day)
  }

  private checkPlanner(user: Employee, territory: Place) {
    if (!this.isPlanner(user, territory)) forbid(`You can't plan for ${territory.name}.`)
    if (!this.isOpen(territory)) refuse(`${territory.name} has already been submitted.`)
  }

  private checkManager(user: Employee, place: Place) {
    if (!this.isManager(user, place)) forbid(`Only the manager of ${place.name} can decide here.`)
    if (!this.isOpen(place)) refuse(`${place.name} has already been submitted.`)
  }

  private checkApproved(user: Employee, place: Place) {
    this.checkManager(user, place)
    if (!this.takesPart(place)) refuse(`Nothing has been submitted to ${place.name}.`)
    const waiting = this.childrenOf(place).find((child) => !this.isAgreed(child))
    if (waiting) refuse(`${waiting.name} has not been approved.`)
  }

  private changeBy(parent: Place, { code, verdict, reason = '' }: Decision): Change[] {
    const child = parent.children.find((place) => place.code === code)
    if (!child) forbid(`That location does not belong to ${parent.name}.`)
    if (verdict === this.verdictOn(child)) {
      // A rejection that is on record comes again with every save, and perhaps with another reason.
      if (verdict !== 'rejected' || reason === this.standingOf(child).reason) return []
    } else if (this.isOpen(child) && !this.mayTakeBack(child)) {
      refuse(`${child.name} has not submitted yet.`)
    }
    if (verdict === 'pending') return [{ child, stage: 'submitted', reason: '' }]
    if (verdict === 'approved') return [{ child, stage: verdict, reason: '' }]
    if (this.rules.needsReason && !reason) refuse('A rejection needs its reason.')
    return [{ child, stage: verdict, reason }]
  }
}

const descendantsOf = (place: Place): Place[] =>
  place.children.flatMap((child) => [child, ...descendantsOf(child)])

/** All months of one business. A month is any text that sorts by time, such as "2027-01". */
export class Ladders {
  private readonly byMonth = new Map<string, Ladder>()

  constructor(
    private readonly rules: LadderRules,
    private readonly company: Company,
    readonly business: Business,
  ) {}

  of(month: string) {
    if (!this.byMonth.has(month))
      this.byMonth.set(month, new Ladder(this.rules, this.company, this.business, month))
    return this.byMonth.get(month)!
  }
}

/**
 * A flow's ladders, domestic and IB/EX apart by the user's role, each seeded at first use:
 * `const laddersOf = defineLadder(rules, seed)`, then `laddersOf(context).of(month)`.
 */
export function defineLadder(rules: LadderRules, seed: (ladders: Ladders, company: Company) => void) {
  const seeded = (business: Business) =>
    featureState((company) => {
      const ladders = new Ladders(rules, company, business)
      seed(ladders, company)
      return ladders
    })
  const byBusiness = { domestic: seeded('domestic'), ibex: seeded('ibex') }
  return ({ company, user }: Asker) => byBusiness[businessOf(user)](company)
}
