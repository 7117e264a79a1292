/*
 * Takes ladders through a month of planning in one sample company and checks the stages, lists,
 * reasons and holders that result. Shared constants name one line of places, from a territory up
 * to the country, and the accounts that act along it. Ladder tests build their own ladder, either
 * empty or with everything beside that line submitted, so no stage carries over between them. The
 * last group checks which places a role gives its holder and which ones he may see.
 */
import { describe, expect, test } from 'vitest'
import { createCompany, employeeByEmail } from '../company'
import { FIELD_MANAGERS, Ladder, defineLadder, type Decision, type LadderRules } from './ladder'
import { demoPlaceOf, holds, placesUnder, visiblePlace, type Place } from './places'

const company = createCompany()
const account = (name: string) => employeeByEmail(company, `${name}@tova.example`)!
const [ti, rsm, zm, ds] = [account('ti'), account('rsm'), account('zm'), account('ds')]
const territory = demoPlaceOf(company)
const region = territory.parent!
const zone = region.parent!
const country = zone.parent!

const RULES = { deciders: FIELD_MANAGERS, needsReason: true }
const emptyLadder = (rules?: Partial<LadderRules>) =>
  new Ladder({ ...RULES, ...rules }, company, 'domestic', '2027-01')

function openLadder(rules?: Partial<LadderRules>) {
  const ladder = emptyLadder(rules)
  // Leaves the territory, region, zone and country "new". Under the default rules the places
  // beside them are "submitted" and whatever lies below those is "approved", so this one territory
  // holds up the whole line.
  ladder.playAllBut(territory)
  return ladder
}

const on = ({ code }: Place, verdict: Decision['verdict'], reason?: string) => ({ code, verdict, reason })

/**
 * Goes bottom-up, because a manager can't approve a child that is still open. Children already
 * agreed give no change, so it can run again on a ladder that was completed once. `top` itself is
 * submitted too.
 */
function approveUpTo(ladder: Ladder, top: Place) {
  for (const [user, place] of [
    [rsm, region],
    [zm, zone],
    [ds, country],
  ] as const) {
    const decisions = ladder.childrenOf(place).map((child) => on(child, 'approved'))
    ladder.decide(user, place, decisions)
    ladder.submit(user, place)
    if (place === top) return
  }
}

describe('a ladder', () => {
  test('returns a rejected plan with its reason, and completes all at the top', () => {
    const ladder = openLadder()
    ladder.submit(ti, territory)
    expect(ladder.listOf(territory)).toBe('InProgress')

    ladder.decide(rsm, region, [on(territory, 'rejected', 'Too low')])
    // A save turns "new" into "saved" but leaves "rejected" as it is, so the reason stays readable
    // during the correction.
    ladder.save(ti, territory)
    expect(ladder.standingOf(territory)).toMatchObject({ stage: 'rejected', reason: 'Too low' })
    expect(ladder.listOf(territory)).toBe('MyPending')

    ladder.submit(ti, territory)
    approveUpTo(ladder, zone)
    expect(ladder.standingOf(territory)).toMatchObject({ stage: 'approved', reason: '' })
    ladder.decide(
      ds,
      country,
      country.children.map((child) => on(child, 'approved')),
    )
    // No decider stands above the country, so this submit completes it together with every
    // "approved" place below.
    ladder.submit(ds, country)
    expect([territory, region, zone, country].map((place) => ladder.listOf(place))).toEqual(
      Array(4).fill('Completed'),
    )
  })

  // Already submitted in an open ladder. The regional manager may plan for it as well, so his save
  // in the table fails on the stage, not on his right.
  const neighbour = region.children[1]!
  test.each<[string, (ladder: Ladder) => void, RegExp]>([
    ['a plan for another territory', (ladder) => ladder.save(ti, neighbour), /can't plan/],
    ['a save on a submitted plan', (ladder) => ladder.save(rsm, neighbour), /already been submitted/],
    ['a decision by a seller', (ladder) => ladder.decide(ti, region, []), /Only the manager/],
    ['a decision below the own level', (ladder) => ladder.decide(zm, region, []), /Only the manager/],
    ['a decision by the other business', (ladder) => ladder.submit(account('rsm_ibex'), region), /Only/],
    ['a decision on a stranger', (ladder) => ladder.decide(rsm, region, [on(zone, 'approved')]), /belong/],
    ['a rejection without reason', (l) => l.decide(rsm, region, [on(neighbour, 'rejected')]), /reason/],
    ['a submit with a child pending', (ladder) => ladder.submit(rsm, region), /not been approved/],
    [
      'the approval of a child that has not submitted, with the decisions beside it',
      (ladder) => ladder.decide(rsm, region, [on(neighbour, 'approved'), on(territory, 'approved')]),
      /not submitted/,
    ],
  ])('refuses %s', (_name, act, reason) => {
    const ladder = openLadder()
    expect(() => act(ladder)).toThrow(reason)
    // Matters most for the last row: the neighbour's approval is valid and comes first, yet it
    // must not be stored, since `decide` works out all changes before it sets any.
    expect(ladder.stageOf(neighbour)).toBe('submitted')
  })

  test('refuses to reject a child that has not submitted, but not to hear of a known rejection again', () => {
    const ladder = openLadder()
    const reject = () => ladder.decide(rsm, region, [on(territory, 'rejected', 'Late')])
    expect(reject).toThrow(/not submitted/)
    ladder.submit(ti, territory)
    reject()
    ladder.save(ti, territory)
    // The same verdict with the same reason counts as no change, so the open plan isn't refused
    // this time.
    reject()
    expect(ladder.standingOf(territory)).toMatchObject({ stage: 'rejected', reason: 'Late' })
  })

  test('gives a rejected plan its new reason also once it is being corrected, and leaves it open', () => {
    const ladder = openLadder({ mayTakeBack: true })
    ladder.submit(ti, territory)
    ladder.decide(rsm, region, [on(territory, 'rejected', 'Late')])
    ladder.save(ti, territory)
    ladder.decide(rsm, region, [on(territory, 'rejected', 'Too low')])
    expect(ladder.standingOf(territory)).toMatchObject({ stage: 'rejected', reason: 'Too low' })
    // The second rejection keeps the stage, so the mark left by the save survives and bars a
    // take-back even with `mayTakeBack` on.
    for (const verdict of ['approved', 'pending'] as const)
      expect(() => ladder.decide(rsm, region, [on(territory, verdict)])).toThrow(/not submitted/)
  })

  test('ends where its highest decider stands', () => {
    const ladder = openLadder({ deciders: { Region: 'RSM' } })
    // Without a decider for the zone each region is its own top, so the sample submit completes it
    // at once.
    expect(ladder.stageOf(zone.children[1]!)).toBe('completed')
    ladder.submit(ti, territory)
    approveUpTo(ladder, region)
    expect(ladder.stageOf(territory)).toBe('completed')
  })

  test('that is voluntary has only those who submitted, and a newcomer reopens the tasks above it', () => {
    const ladder = emptyLadder({ isVoluntary: true })
    ladder.submit(ti, territory)
    ladder.save(rsm, neighbour)
    expect(ladder.childrenOf(region)).toEqual([territory])
    approveUpTo(ladder, country)
    expect(ladder.stageOf(neighbour)).toBe('saved')

    // Sets the region, zone and country from "completed" back to "saved"; the first territory
    // isn't above the newcomer and stays completed.
    ladder.submit(rsm, neighbour)
    expect([territory, region, country].map((place) => ladder.listOf(place))).toEqual([
      'Completed',
      'MyPending',
      'MyPending',
    ])
    // The completed plan leads to the manager at the top, the submitted one to the region that is
    // open again.
    const holders = [territory, neighbour].map((place) => ladder.lyingWith(place, ti))
    expect(holders).toEqual([ds, rsm])
    approveUpTo(ladder, country)
    expect(ladder.stageOf(neighbour)).toBe('completed')
  })

  test('is kept apart for domestic and IB/EX', () => {
    const laddersOf = defineLadder(RULES, () => {})
    laddersOf({ company, user: ti }).of('2027-01').submit(ti, territory)
    const stageFor = (name: string) =>
      laddersOf({ company, user: account(name) })
        .of('2027-01')
        .stageOf(territory)
    // Both ask for the same month and territory; the user's business alone picks the ladder.
    expect([stageFor('vp'), stageFor('rsm_ibex')]).toEqual(['submitted', 'new'])
  })
})

describe('places', () => {
  test('a user with two roles has the locations of each', () => {
    const user = account('roles')
    const under = (role: string, level: string) => placesUnder({ company, user }, role, level)
    expect([under('RSM', 'Region').length, under('TI', 'Territory').length]).toEqual([2, 2])
    const sold = under('TI', 'Territory')[0]!
    expect(under('RSM', 'Territory')).not.toContain(sold)
    // The roles don't mix: selling in a territory gives him no manager's right over its region.
    expect([holds(user, 'TI', sold), holds(user, 'RSM', sold.parent!)]).toEqual([true, false])
    expect(() => under('ZM', 'Zone')).toThrow(/role/)
  })

  test('nobody sees a location that reaches beyond his area', () => {
    expect(visiblePlace({ company, user: zm }, region.code)).toBe(region)
    expect(() => visiblePlace({ company, user: ti }, region.code)).toThrow(/outside/)
  })
})
