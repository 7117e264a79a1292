import { describe, expect, onTestFinished, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { unfinishedEntries } from '@/core/entries'
import { Handled } from '@/core/failures'
import { turnToPlace } from '@/core/handover'
import { currentMatch } from '@/core/navigation'
import { roleMapping } from '@/core/roles'
import { defineRoute } from '@/core/route'
import { ServiceFailure, serviceClient, type ServiceReply } from '@/core/service'
import { recordFeedback } from '@/core/testing'
import { WRITE_KEY } from '@/device/http'
import { getLocationType, hasTerritoryChoice, levelsFrom, mayDecideAt } from './acting'
import { useDecisions, type PlanState, type Rejection } from './decisions'
import { awaitedNote, overallVerdict, reasonOf, type Decision, type Verdict } from './verdicts'

test.each([
  ['DS', 'AllIndia', 4],
  ['Unheard of', 'AllIndia', 4],
  ['ZM_IBEX', 'Zone', 3],
  ['RSM', 'Region', 2],
  ['SOC', 'Territory', 1],
])('%s lists at %s and is offered %i levels', (role, level, count) => {
  const levels = levelsFrom(getLocationType(role))
  expect([levels[0]?.key, levels.length]).toEqual([level, count])
})

test.each([
  ['Territory', 'TI TI_IBEX'],
  ['Region', 'RSM RSM_IBEX'],
  ['Zone', 'ZM ZM_IBEX'],
  ['AllIndia', 'DS DS_IBEX'],
] as const)('at %s, only %s are waited for', (level, deciders) => {
  const roles = Object.keys(roleMapping).filter((role) => mayDecideAt(level, role))
  expect(roles.join(' ')).toBe(deciders)
})

test.each([
  ['RSM', 1, true],
  ['RSM_IBEX', 0, false],
  ['TI', 1, false],
  ['TI_IBEX', 2, true],
  ['ZM', 2, false],
])('%s with %i locations is asked for a territory: %s', (role, count, isAsked) => {
  const locations = Array(count).fill({ Id: '1', Title: 'A' })
  expect(hasTerritoryChoice({ role, locations, level: 'Territory' })).toBe(isAsked)
})

const location = (code: string, ...verdicts: Verdict[]): Decision => ({
  code,
  name: code,
  verdicts,
  reason: '',
})

test.each<[Verdict, Verdict, Verdict, string]>([
  ['approved', 'approved', 'approved', ''],
  ['approved', 'pending', 'pending', ''],
  ['rejected', 'approved', 'rejected', 'Low'],
  ['pending', 'rejected', 'rejected', 'Low'],
])('two months, %s and %s, are saved as %s', (first, second, saved, reason) => {
  const decision = { ...location('A', first, second), reason: 'Low' }
  expect([overallVerdict(decision), reasonOf(decision)]).toEqual([saved, reason])
})

test.each([
  [false, 'pending', 'Not submitted yet'],
  [false, 'rejected', undefined],
  [true, 'pending', undefined],
] as const)('of a location that has submitted: %s, and is %s, is noted: %s', (isSubmitted, verdict, note) => {
  expect(awaitedNote({ ...location('A', verdict, verdict), isSubmitted })).toBe(note)
})

const { write } = serviceClient<{ 'Plan/Decide': { kind: 'write'; request: object; reply: ServiceReply } }>()

type Row = Decision & { plan?: PlanState; isSubmitted?: boolean }

describe('decisions', () => {
  const Approval = defineRoute('Approval', '/Approval', async () => ({}))

  const opened = (pages: Record<string, Row[]>, ...answers: Rejection[]) => openedWith(true, pages, answers)

  async function openedWith(locksRejections: boolean, pages: Record<string, Row[]>, answers: Rejection[]) {
    const visit = () =>
      useDecisions<string, Row[], Row>({
        flow: [Approval],
        read: async (code) => pages[code] ?? Promise.reject(new Handled()),
        rowsOf: (page) => page,
        decisionOf: (row) => row,
        planOf: ({ verdicts, reason, plan }) => ({ verdicts, reason, ...plan }),
        isSubmitted: ({ isSubmitted = true }) => isSubmitted,
        mayDecide: (_page, depth, code) => depth === 0 || code === 'own',
        decidesEarly: false,
        locksRejections,
        askRejection: async () => answers.shift(),
        notAllApproved: 'Approve all',
      })
    const scope = effectScope()
    onTestFinished(() => scope.stop())
    const decisions = scope.run(visit)!
    await decisions.open('top')
    return { decisions, press: (month = 0, row = 0) => decisions.step(decisions.children[row]!, month) }
  }

  test('are found again at the location where they were left, also after another visit', async () => {
    const pages = Object.fromEntries(
      ['top', 'below', 'other'].map((name) => [name, [location(name, 'pending')]]),
    )
    turnToPlace(1, true)
    const { decisions } = await opened(pages)
    await decisions.drillDown('below')
    turnToPlace(2, true)
    await decisions.openAsLeft('other')
    expect(decisions).toMatchObject({ request: 'other', depth: 0 })
    turnToPlace(1, false)
    await decisions.openAsLeft('top')
    expect(decisions).toMatchObject({ request: 'below', depth: 1 })
  })

  test('step from pending over approved and rejected back to pending', async () => {
    const { decisions, press } = await opened({ top: [location('A', 'pending')] }, undefined, {
      verdict: 'rejected',
      reason: 'Low',
    })
    const seen = []
    for (let presses = 0; presses < 4; presses++) {
      await press()
      seen.push(`${decisions.children[0]!.verdicts[0]} ${decisions.children[0]!.reason}`.trim())
    }
    expect(seen).toEqual(['approved', 'approved', 'rejected Low', 'pending'])
  })

  test('wait for a location that has not submitted, unless a rejection of it is taken back', async () => {
    const rows = [location('A', 'pending'), location('B', 'rejected')]
    const top = rows.map((row) => ({ ...row, isSubmitted: false }))
    const { decisions, press } = await openedWith(false, { top }, [])
    await press(0, 1)
    expect(decisions.children).toMatchObject([
      { verdicts: ['pending'], waitsFor: 'A has not submitted yet.' },
      { verdicts: ['pending'], waitsFor: false },
    ])
  })

  test('keep the reason of one month when the rejection of the other is cancelled', async () => {
    const { decisions, press } = await opened(
      { top: [location('A', 'approved', 'approved')] },
      { verdict: 'rejected', reason: 'Low' },
      { verdict: 'pending' },
    )
    await press(0)
    await press(1)
    expect(decisions.children[0]).toMatchObject({ verdicts: ['rejected', 'pending'], reason: 'Low' })
  })

  test('leave a recorded rejection, and a row that is no location, as they are; both stop a submit', async () => {
    const told = recordFeedback()
    const { decisions } = await opened({ top: [location('A', 'rejected'), location('', 'pending')] })
    expect(decisions.children.map(({ isEnabled }) => isEnabled)).toEqual([false, false])
    const send = vi.fn()
    await expect(decisions.submit({ send })).rejects.toThrow(Handled)
    expect([told, send.mock.calls]).toEqual([['Approve all'], []])
  })

  const SENT_BACK = { ...location('A', 'rejected'), isSubmitted: false }
  const AWAITED = { ...location('A', 'pending'), isSubmitted: false }
  const FILED = location('A', 'pending')
  const stillSentBack = 'A was sent back, and has not submitted again yet.'

  test.each<[string, Row, Row, boolean, string[], string[]]>([
    ['was filed again', SENT_BACK, FILED, true, ['pending', 'approved'], []],
    ['was filed again', SENT_BACK, FILED, false, ['pending', 'approved'], []],
    ['was filed', AWAITED, FILED, true, ['pending', 'approved'], []],
    [
      'was approved by somebody else',
      SENT_BACK,
      location('A', 'approved'),
      true,
      ['approved', 'approved'],
      [],
    ],
    [
      'is still sent back',
      SENT_BACK,
      SENT_BACK,
      true,
      ['rejected', 'rejected'],
      [stillSentBack, stillSentBack],
    ],
    ['may be taken back', SENT_BACK, SENT_BACK, false, ['pending', 'approved'], []],
    [
      'is still awaited',
      AWAITED,
      AWAITED,
      true,
      ['pending', 'pending'],
      Array(2).fill('A has not submitted yet.'),
    ],
  ])(
    'on a plan that %s are taken only on what was seen (%#)',
    async (_case, before, now, locksRejections, seen, said) => {
      const pages = { top: [before, location('B', 'pending')] }
      const { decisions, press } = await openedWith(locksRejections, pages, [])
      const told = recordFeedback()
      await press(0, 1)
      pages.top = [now, location('B', 'pending')]
      const shown = []
      for (let presses = 0; presses < 2; presses++) {
        await press()
        shown.push(overallVerdict(decisions.children[0]!))
      }
      expect([shown, told, overallVerdict(decisions.children[1]!)]).toEqual([seen, said, 'approved'])
    },
  )

  test('stay as they are while nobody can tell what has become of a plan that was sent back', async () => {
    const pages: Record<string, Row[]> = { top: [SENT_BACK, location('B', 'pending')] }
    const { decisions, press } = await openedWith(false, pages, [])
    await press(0, 1)
    delete pages.top
    await expect(press()).rejects.toThrow(Handled)
    await expect(decisions.submit({ send: vi.fn() })).rejects.toThrow(Handled)
    expect(decisions.children.map(overallVerdict)).toEqual(['rejected', 'approved'])
  })

  test.each<[Verdict, Verdict, number]>([
    ['rejected', 'approved', 1],
    ['approved', 'rejected', 0],
  ])(
    'are asked for at a submit by what the service has: %s before, %s now',
    async (before, now, sendings) => {
      recordFeedback()
      const pages = { top: [location('A', before)] }
      const { decisions } = await opened(pages)
      const send = vi.fn(async () => {})
      pages.top = [location('A', now)]
      await decisions.submit({ send }).catch(() => {})
      expect(send).toHaveBeenCalledTimes(sendings)
    },
  )

  test('are saved before a submit only while the service lacks them', async () => {
    const pages = { top: [location('A', 'pending')] }
    const { decisions, press } = await opened(pages)
    const save = vi
      .fn(async () => void (pages.top = [location('A', 'approved')]))
      .mockRejectedValueOnce(new Handled())
    const send = vi.fn(async () => {})
    await press()
    await expect(decisions.submit({ save, send })).rejects.toThrow(Handled)
    await decisions.submit({ save, send })
    await decisions.submit({ save, send })
    expect([save, send].map(({ mock }) => mock.calls.length)).toEqual([2, 2])
  })

  test('for one month alone outlive a save, which can only record both', async () => {
    const pages = { top: [location('A', 'pending', 'pending'), location('B', 'pending', 'pending')] }
    const { decisions, press } = await opened(pages)
    for (const month of [0, 1]) await press(month, 0)
    await press(0, 1)
    await decisions.save(async () => {
      pages.top = [location('A', 'approved', 'approved'), location('B', 'pending', 'pending')]
    })
    await decisions.reload()
    expect(decisions.children.map(({ verdicts, isTouched }) => [...verdicts, isTouched])).toEqual([
      ['approved', 'approved', false],
      ['approved', 'pending', true],
    ])
  })

  test('outlive another read of the page, which brings what was corrected meanwhile', async () => {
    const pages = { top: [location('A', 'rejected'), location('B', 'pending')] }
    const { decisions, press } = await opened(pages)
    await press(0, 1)
    pages.top = [location('A', 'pending'), location('B', 'pending')]
    await decisions.reload()
    expect(decisions.children.map(overallVerdict)).toEqual(['pending', 'approved'])
  })

  const changed = 'Something has changed since you decided on A. Please decide again.'

  test.each<[string, Verdict, PlanState, Verdict, string[]]>([
    ['the same plan in another unit', 'pending', { cases: 2 }, 'approved', []],
    ['another quantity', 'pending', { kg: 900 }, 'pending', [changed]],
    ['a rejection by somebody else', 'rejected', { kg: 500 }, 'rejected', [changed]],
    ['the approval itself, whose answer was lost', 'approved', { kg: 500 }, 'approved', []],
  ])('on a plan that is read again, with %s', async (_change, recorded, plan, shown, said) => {
    const pages = { top: [{ ...location('A', 'pending'), plan: { kg: 500 } as PlanState }] }
    const { decisions, press } = await opened(pages)
    const told = recordFeedback()
    const send = vi.fn(async () => {})
    await press()
    pages.top = [{ ...location('A', recorded), plan }]
    await decisions.save(send).catch(() => {})
    expect([overallVerdict(decisions.children[0]!), told, send.mock.calls.length]).toEqual([
      shown,
      said,
      said.length ? 0 : 1,
    ])
  })

  test.each<[string, Verdict, boolean]>([
    ['a repeat where the service has them', 'approved', true],
    ['new where the same plan was sent back and submitted again since', 'pending', false],
  ])('that are saved once more after a lost answer are %s', async (_case, found, isRepeat) => {
    const keys: unknown[] = []
    vi.stubGlobal('fetch', async (_url: string, { body }: { body: URLSearchParams }) => {
      if (keys.push(body.get(WRITE_KEY)) === 1) throw new TypeError('Failed to fetch')
      return Response.json({ Code: 200 })
    })
    onTestFinished(() => void vi.unstubAllGlobals())
    recordFeedback()
    const pages = { top: [location('A', 'pending')] }
    const { decisions, press } = await opened(pages)
    const save = () => decisions.save(() => write('Plan/Decide', {}))
    await press()
    await expect(save()).rejects.toThrow(ServiceFailure)
    pages.top = [location('A', found)]
    await save()
    expect(keys[0] === keys[1]).toBe(isRepeat)
  })

  test('are not asked about once the service is seen to have them, though its answer was lost', async () => {
    currentMatch.value = { name: Approval.name, args: {} }
    const pages = { top: [location('A', 'pending')] }
    const { decisions, press } = await opened(pages)
    await press()
    const unanswered = decisions.save(async () => {
      pages.top = [location('A', 'approved')]
      throw new ServiceFailure('SaveApproval')
    })
    await expect(unanswered).rejects.toThrow(ServiceFailure)
    expect(unfinishedEntries()).toHaveLength(1)
    decisions.expectChange('A')
    await decisions.reload()
    expect(unfinishedEntries()).toEqual([])
  })

  test('are seen beside what the service has, once it has refused them', async () => {
    const pages = { top: [location('A', 'pending'), location('B', 'pending')] }
    const { decisions, press } = await opened(pages)
    await press()
    const refusal = decisions.save(async () => {
      pages.top = [location('A', 'pending'), location('B', 'approved')]
      throw new ServiceFailure('SaveApproval', { Code: 300, Data: 'Already decided.' })
    })
    await expect(refusal).rejects.toThrow(ServiceFailure)
    expect(decisions.children.map(overallVerdict)).toEqual(['approved', 'approved'])
  })

  test('let the others be saved once the service refuses to take a rejection back', async () => {
    const pages = { top: [SENT_BACK, location('B', 'pending')] }
    const { decisions, press } = await openedWith(false, pages, [])
    for (const row of [0, 1]) await press(0, row)
    const refusal = decisions.save(async () => {
      throw new ServiceFailure('SaveApproval', { Code: 300, Data: 'A has not submitted yet.' })
    })
    await expect(refusal).rejects.toThrow(ServiceFailure)
    expect(decisions.children.map(overallVerdict)).toEqual(['rejected', 'approved'])
  })

  test('outlive a look into a location, whether it can be read or not', async () => {
    const { decisions, press } = await opened({
      top: [location('A', 'pending')],
      A: [location('B', 'pending')],
    })
    await press()
    await expect(decisions.drillDown('missing')).rejects.toThrow(Handled)
    expect([decisions.request, decisions.depth, decisions.children[0]!.verdicts]).toEqual([
      'top',
      0,
      ['approved'],
    ])

    await decisions.drillDown('A')
    expect(decisions.children).toMatchObject([{ code: 'B', isEnabled: false }])
    await decisions.back()
    expect(decisions.children).toMatchObject([{ code: 'A', verdicts: ['approved'] }])
  })

  test('that are made in a location are saved there, or given up', async () => {
    currentMatch.value = { name: Approval.name, args: {} }
    const { decisions, press } = await opened({
      top: [location('own', 'pending')],
      own: [location('B', 'pending')],
    })
    await decisions.drillDown('own')
    await press()
    const seen = []
    for (const answer of [0, 1]) {
      const told = recordFeedback(answer)
      await decisions.back()
      seen.push([told, decisions.request])
    }
    const question = "This approval isn't saved. Leave it?"
    expect(seen).toEqual([
      [[question], 'own'],
      [[question], 'top'],
    ])
    expect(unfinishedEntries()).toEqual([])
  })
})
