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
  reason?: string | null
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

/**
 * Somebody with the record on his screen. `request` and `reply` stand for the two ways of what he sends, and `reading` for
 * what happens while he reads the record. The service has its own way to store a stock.
 */
function personAt(service: { record: Stock }, stored = (stock: string) => stock) {
  const person = {
    screen: structuredClone(service.record),
    request: () => {},
    reply: () => {},
    reading: () => {},
    save: () => shared.save(write).then(showNote, goOn),
    submit: () => shared.submit(async (record) => write({ ...record, isSubmitted: true })).catch(goOn),
    isChanged: () => shared.isChanged(),
  }
  const showNote = (note: string) => (told.push(`Saved.${note}`), true)
  async function write(record: Stock) {
    person.request()
    service.record = structuredClone(record)
    for (const row of service.record.rows) row.stock = stored(row.stock)
    person.reply()
  }
  const shared = useSharedRecord<Stock, { record: Stock }>({
    sheet: SHEET,
    async read() {
      person.reading()
      return { record: structuredClone(service.record) }
    },
    entered: () => person.screen,
    show: ({ record }) => (person.screen = structuredClone(record)),
    whyClosed: ({ record }) => record.isSubmitted && 'It is submitted.',
    staysOpen: true,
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
  expect(told).toEqual([
    expect.stringMatching(/To put yours in its place, send it again.*a · Stock: 77, yours 7$/s),
  ])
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
  expect(told).toEqual(['Submitted.\n\nIt was submitted without these entries of yours:\na · Stock: 8'])
  expect([textOf(service.record), person.isChanged()]).toEqual(['a:7:5', false])
})

test.each([
  [
    'without his figure',
    'a:1:5 b:9:5',
    /^Submitted.*others.*without these entries of yours:\na · Stock: 7$/s,
  ],
  ['with the very same', 'a:7:5 b:2:5', /^Submitted.$/],
])(
  'a submit that never arrived, of a plan that somebody else submitted %s',
  async (_case, theirs, message) => {
    const service: { record: Stock } = { record: { rows: rowsOf('a:1:5 b:2:5') } }
    const person = personAt(service)
    person.screen.rows = rowsOf('a:7:5 b:2:5')
    person.request = lost
    await person.submit()
    person.request = () => {}
    service.record = { rows: rowsOf(theirs), isSubmitted: true }
    await person.submit()
    expect(told).toEqual([expect.stringMatching(message)])
    expect(textOf(service.record)).toBe(theirs)
  },
)

const inTens = (stock: string) => String(Math.ceil(Number(stock) / 10) * 10)

test('who is alone can save again where the service rounds, also after a line that has died at the answer', async () => {
  const service: { record: Stock } = { record: { rows: rowsOf('a:1:5') } }
  const person = personAt(service, inTens)
  for (const stock of ['12', '25']) {
    person.screen.rows[0]!.stock = stock
    await person.save()
    expect([textOf(service.record), person.isChanged()]).toEqual([textOf(person.screen), false])
  }
  person.reply = () => (person.reading = lost)
  person.screen.rows[0]!.stock = '40'
  await person.save()
  expect([textOf(person.screen), person.isChanged()]).toEqual(['a:40:5', false])
  person.reply = person.reading = () => {}
  person.screen.rows[0]!.price = '6'
  await person.save()
  expect([textOf(service.record), told]).toEqual(['a:40:6', ['Saved.', 'Saved.', 'Saved.', 'Saved.']])
})

/** After his save was answered, and before he has the record on show again. */
async function saveMeanwhile(
  happens: (person: ReturnType<typeof personAt>, service: { record: Stock }) => void,
) {
  const service: { record: Stock } = { record: { rows: rowsOf('a:1:5') } }
  const person = personAt(service, inTens)
  person.reply = () => (person.reading = () => happens(person, service))
  person.screen.rows = rowsOf('a:12:5')
  await person.save()
  person.reply = person.reading = () => {}
  expect([told.splice(0), person.isChanged()]).toEqual([['Saved.'], true])
  return { person, service }
}

test('what is typed while a saved record is read again is neither lost nor taken for stored', async () => {
  const { person, service } = await saveMeanwhile(({ screen }) => (screen.rows[0]!.price = '6'))
  expect(textOf(person.screen)).toBe('a:20:6')
  await person.save()
  expect([textOf(service.record), told]).toEqual(['a:20:6', ['Saved.']])
})

test('a figure that was typed just then replaces nobody else’s unseen', async () => {
  const { person, service } = await saveMeanwhile(({ screen }, service) => {
    screen.rows[0]!.stock = '30'
    service.record.rows = rowsOf('a:70:5')
  })
  await person.save()
  expect([textOf(service.record), told]).toEqual([
    'a:70:5',
    [expect.stringContaining('a · Stock: 70, yours 30')],
  ])
})

test('a plan that was submitted just then says so at the next press', async () => {
  const { person, service } = await saveMeanwhile(({ screen }, service) => {
    screen.rows[0]!.price = '6'
    service.record.isSubmitted = true
  })
  expect(textOf(person.screen)).toBe('a:12:6')
  await person.save()
  expect([textOf(service.record), textOf(person.screen)]).toEqual(['a:20:5', 'a:20:5'])
  expect(told).toEqual([
    'Nothing was sent. It is submitted.\n\nThese entries of yours are not saved:\na · Price: 6',
  ])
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

test.each([
  ['Too little', [expect.stringMatching(/^Nothing was sent.*Too little$/s), 'Submitted.']],
  [null, ['Submitted.', 'Submitted.']],
])('a screen that only submits reads first as well, and finds the reason %j', async (reason, expected) => {
  const shared = useSharedRecord<Stock, { record: Stock }>({
    sheet: {},
    read: async () => ({ record: { rows: [], reason } }),
    entered: () => ({ rows: [] }),
    show: () => {},
    submit: {
      sentBackFor: ({ record }) => record.reason,
      isSubmitted: () => false,
      onSuccess: () => told.push('Submitted.'),
    },
  })
  shared.settle({ record: { rows: [] } })
  for (let press = 0; press < 2; press++) await shared.submit(async () => {}).catch(goOn)
  expect(told).toEqual(expected)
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
 * Two people change, take out and add whatever they like, and many a sending is lost, or its answer. Each figure is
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
    one.person.request = roll(6) ? () => {} : lost
    one.person.reply = roll(3) ? () => {} : lost
    told.length = 0
    const before = figuresIn(service.record)
    const isSaved = await one.person.save()
    const after = figuresIn(service.record)

    const isNews = before.map((figure, index) => !one.known[index]!.includes(figure))
    const replaced = PLACES.filter((_, index) => isNews[index] && after[index] !== before[index])
    expect(replaced, `unseen in turn ${turn}`).toEqual([])
    const isStopped = told[0]?.startsWith('Nothing was sent')
    if (isStopped) {
      expect(isNews.some((isNew, index) => isNew && one.changed.has(index))).toBe(true)
      seen.clashes++
    }
    const shown = figuresIn(one.person.screen)
    one.known = after.map((figure, index) =>
      isSaved || isStopped ? [figure] : [before[index], shown[index]],
    )
    if (!isSaved) continue
    expect(figuresIn(one.person.screen)).toEqual(after)
    one.changed.clear()
    seen.successes++
  }
  expect(Math.min(seen.clashes, seen.successes)).toBeGreaterThan(1000)
})
