import { beforeEach, expect, test, vi } from 'vitest'
import type { Sheet } from './entered'
import { goOn } from './failures'
import { ServiceFailure, serviceClient, type ServiceReply } from './service'
import { useSharedRecord } from './sharedRecord'
import { recordFeedback } from './testing'

interface Row {
  name: string
  stock: string
  price: string
}

interface Stock {
  rows: Row[]
  isSubmitted?: boolean
  reason?: string
}

const SHEET: Sheet<Stock> = {
  lists: {
    rows: () => ({
      nameOf: ({ name }) => name,
      captionOf: ({ name }) => name,
      fields: { stock: { caption: 'Stock' }, price: { caption: 'Price' } },
      isWhole: true,
    }),
  },
}

const lost = () => {
  throw new ServiceFailure('Some/Save')
}

let told: string[]
beforeEach(() => void (told = recordFeedback()))

/** Somebody with the record on his screen. `reply` stands for the way back of what he sends. */
function personAt(service: { record: Stock }) {
  const person = {
    screen: structuredClone(service.record),
    reply: () => {},
    save: () => shared.save(write).then(showNote, goOn),
    submit: () => shared.submit(async (record) => write({ ...record, isSubmitted: true })).catch(goOn),
    isChanged: () => shared.isChanged(),
  }
  const showNote = (note: string) => (told.push(`Saved.${note}`), true)
  async function write(record: Stock) {
    service.record = structuredClone(record)
    person.reply()
  }
  const shared = useSharedRecord<Stock, { record: Stock }>({
    sheet: SHEET,
    read: async () => ({ record: structuredClone(service.record) }),
    entered: () => person.screen,
    show: ({ record }) => (person.screen = structuredClone(record)),
    submit: {
      sentBackFor: ({ record }) => record.reason,
      isSubmitted: ({ record }) => !!record.isSubmitted,
      onSuccess: (note) => told.push(`Submitted.${note}`),
    },
  })
  shared.settle({ record: service.record })
  return person
}

/** "a:1:5 b::2" */
const rowsOf = (text: string) =>
  text.split(' ').flatMap((row) => {
    const [name, stock = '', price = ''] = row.split(':')
    return name ? { name, stock, price } : []
  })
const textOf = ({ rows }: Stock) =>
  rows.map(({ name, stock, price }) => [name, stock, price].join(':')).join(' ')

test.each([
  ['nothing of his own', 'a:1:5 b:2:5', 'a:1:5 b:2:5', 'a:9:5 c:3:5', 'a:9:5 c:3:5'],
  ['one field, beside another that has changed', 'a:1:5 b:2:5', 'a:7:5 b:2:5', 'a:1:6 b:9:5', 'a:7:6 b:9:5'],
  [
    'a figure with commas, as it was',
    'a:1,200:5 b:2:5',
    'a:1,200:5 b:7:5',
    'a:1,200:5 b:2:5',
    'a:1,200:5 b:7:5',
  ],
  ['what both have entered alike', 'a:1:5', 'a:7:5', 'a:7.0:5', 'a:7:5'],
  ['a row that he has added', 'a:1:5', 'a:1:5 b:2:5', 'a:9:5', 'a:9:5 b:2:5'],
  ['a row that he has taken out', 'a:1:5 b:2:5', 'b:2:5', 'a:1:5 b:9:5', 'b:9:5'],
  ['one field, beside a figure with a comma', 'a:1,234:5', 'a:1,234:6', 'a:1234:5', 'a:1,234:6'],
  [
    'one field, beside two rows of one name',
    'a:1:5 a:2:6 b:3:7',
    'a:1:5 a:2:6 b:4:7',
    'a:1:5 a:2:9 b:3:7',
    'a:1:5 a:2:9 b:4:7',
  ],
  ['one that is gone, which he had left alone', 'a:1:5 b:2:5', 'a:1:5 b:2:5', 'b:2:5', 'b:2:5'],
])('lays on the present record %s', async (_name, found, entered, present, expected) => {
  const service = { record: { rows: rowsOf(found) } }
  const person = personAt(service)
  person.screen.rows = rowsOf(entered)
  service.record.rows = rowsOf(present)
  await person.save()
  expect(textOf(service.record)).toBe(expected)
})

test.each([
  ['the same field', 'a:1:5', 'a:7:5', 'a:9:5', 'a · Stock: 9, yours 7', 'a:7:5'],
  [
    'a row that he has taken out',
    'a:1:5 b:2:5',
    'b:2:5',
    'a:1:6 b:2:5',
    'a · Price: 6, yours nothing',
    'b:2:5',
  ],
  [
    'a row that he has changed, by taking it out',
    'a:1:5',
    'a:1:7',
    '',
    'a · Price: nothing, yours 7',
    'a:1:7',
  ],
])('is told before he replaces %s', async (_name, found, entered, present, message, after) => {
  const service = { record: { rows: rowsOf(found) } }
  const person = personAt(service)
  person.screen.rows = rowsOf(entered)
  service.record.rows = rowsOf(present)

  await person.save()
  expect(told.join()).toContain(message)
  expect([textOf(service.record), textOf(person.screen)]).toEqual([present, after])
  await person.save()
  expect([textOf(service.record), told.at(-1)]).toEqual([after, 'Saved.'])
})

test('after no answer, a newer figure is named before it is replaced, and one that was put back is sent', async () => {
  const service = { record: { rows: rowsOf('a:1:5 b:2:5') } }
  const person = personAt(service)
  person.reply = lost
  person.screen.rows = rowsOf('a:7:5 b:8:5')
  expect(await person.save()).toBeUndefined()
  expect(textOf(service.record)).toBe('a:7:5 b:8:5')

  person.reply = () => {}
  service.record.rows = rowsOf('a:77:5 b:8:5')
  person.screen.rows = rowsOf('a:7:5 b:2:5')
  await person.save()
  expect(told).toEqual([expect.stringContaining('a · Stock: 77, yours 7\n\n')])
  await person.save()
  expect([textOf(service.record), told.at(-1)]).toEqual(['a:7:5 b:2:5', 'Saved.'])
})

test('others are named until a success has told of them, and never for what the user has sent himself', async () => {
  const service = { record: { rows: rowsOf('a:1:5 b:2:5') } }
  const person = personAt(service)
  person.reply = lost
  person.screen.rows = rowsOf('a:7:5 b:2:5')
  service.record.rows = rowsOf('a:1:5 b:9:5')
  await person.save()
  person.reply = () => {}
  await person.save()
  await person.save()
  expect(told).toEqual([expect.stringMatching(/^Saved.\n\nIt also has/), 'Saved.'])
})

test('a plan that was sent back is submitted only once the reason was on the screen', async () => {
  const service: { record: Stock } = { record: { rows: rowsOf('a:1:5') } }
  const person = personAt(service)
  person.screen.rows = rowsOf('a:7:5')
  service.record = { rows: rowsOf('a:1:6'), reason: 'Too little' }
  await person.submit()
  expect(service.record.isSubmitted).toBeUndefined()
  expect(told).toEqual([expect.stringMatching(/^Nothing was sent.*Too little$/s)])
  expect(textOf(person.screen)).toBe('a:7:6')
  await person.submit()
  expect(service.record).toMatchObject({ rows: rowsOf('a:7:6'), isSubmitted: true })
})

test('a submit that has arrived without an answer is told as done, with what was typed since', async () => {
  const service: { record: Stock } = { record: { rows: rowsOf('a:1:5') } }
  const person = personAt(service)
  person.reply = lost
  person.screen.rows = rowsOf('a:7:5')
  await person.submit()
  person.screen.rows = rowsOf('a:8:5')
  await person.submit()
  expect(told).toEqual([expect.stringMatching(/^Submitted.\n\nWhat you have entered since .*a · Stock: 8$/s)])
  expect([textOf(service.record), person.isChanged()]).toEqual(['a:7:5', false])
})

test('a submit without an answer is a new one once its record was put on show again', async () => {
  const { write } = serviceClient<{ 'Some/Save': { kind: 'write'; request: object; reply: ServiceReply } }>()
  const keys = new Set<unknown>()
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  vi.stubGlobal('fetch', async (_url: string, { body }: { body: URLSearchParams }) => {
    keys.add(body.get('WRITE_KEY'))
    throw new TypeError('Failed to fetch')
  })
  const present = { record: {} }
  const shared = useSharedRecord({
    sheet: {},
    read: async () => present,
    entered: () => present.record,
    show: () => {},
  })
  for (let visit = 0; visit < 2; visit++) {
    shared.settle(present)
    await shared.submit(() => write('Some/Save', {})).catch(goOn)
  }
  vi.unstubAllGlobals()
  expect(keys.size).toBe(2)
})

test('a screen that only submits reads first where it shows a copy from the device', async () => {
  const shared = useSharedRecord<Stock, { record: Stock }>({
    sheet: {},
    read: async () => ({ record: { rows: [], reason: 'Too little' } }),
    entered: () => ({ rows: [] }),
    show: () => {},
    submit: {
      sentBackFor: ({ record }) => record.reason,
      isSubmitted: () => false,
      onSuccess: () => told.push('Submitted.'),
    },
  })
  for (const isCopy of [false, true]) {
    shared.settle({ record: { rows: [] } }, isCopy)
    await shared.submit(async () => {}).catch(goOn)
  }
  expect(told).toEqual(['Submitted.', expect.stringMatching(/^Nothing was sent.*Too little$/s)])
})

/** The same numbers in each run. */
function dice(seed: number) {
  return (sides: number) => {
    seed = (seed * 1103515245 + 12345) % 2 ** 31
    return Math.floor((seed / 2 ** 31) * sides)
  }
}

const PLACES = ['a', 'b', 'c'].flatMap((name) =>
  (['stock', 'price'] as const).map((field) => ({ name, field })),
)
const figuresIn = ({ rows }: Stock) =>
  PLACES.map(({ name, field }) => rows.find((row) => row.name === name)?.[field])

/**
 * Two people change, take out and add whatever they like, and every third sending or its answer is lost. Each figure is
 * entered only once: a colleague's that is the very one that was found or sent can't be told from it.
 */
test('whatever two people do, nothing is replaced unseen, and nobody is asked without need', async () => {
  const service = { record: { rows: rowsOf('a:1:2 b:3:4 c:5:6') } }
  const roll = dice(7)
  let lastFigure = 100
  const people = [0, 1].map(() => ({
    person: personAt(service),
    /** What he has read or sent, at each place. */
    known: figuresIn(service.record).map((figure) => [figure]),
    changed: new Set<number>(),
  }))

  function change({ person, changed }: (typeof people)[number]) {
    const { rows } = person.screen
    const { name, field } = PLACES[roll(PLACES.length)]!
    const row = rows.find((row) => row.name === name)
    if (!row) rows.push({ name, stock: `${++lastFigure}`, price: `${++lastFigure}` })
    else if (roll(4)) row[field] = `${++lastFigure}`
    else rows.splice(rows.indexOf(row), 1)
    PLACES.forEach((place, index) => place.name === name && changed.add(index))
  }

  const seen = { clashes: 0, successes: 0 }
  for (let turn = 0; turn < 20_000; turn++) {
    const one = people[roll(2)]!
    if (roll(2)) {
      change(one)
      continue
    }
    one.person.reply = roll(3) ? () => {} : lost
    told.length = 0
    const before = figuresIn(service.record)
    const isSaved = await one.person.save()
    const after = figuresIn(service.record)

    const isNews = before.map((figure, index) => !one.known[index]!.includes(figure))
    const replaced = PLACES.filter((_, index) => isNews[index] && after[index] !== before[index])
    expect(replaced, `unseen in turn ${turn}`).toEqual([])
    if (told[0]?.startsWith('Nothing was sent')) {
      expect(isNews.some((isNew, index) => isNew && one.changed.has(index))).toBe(true)
      seen.clashes++
    }
    one.known = after.map((figure, index) => (isSaved ? [figure] : [figure, before[index]]))
    if (!isSaved) continue
    expect(figuresIn(one.person.screen)).toEqual(after)
    one.changed.clear()
    seen.successes++
  }
  expect(Math.min(seen.clashes, seen.successes)).toBeGreaterThan(1000)
})
