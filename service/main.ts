/*
 * Starts the service: it creates the world from the environment's settings, calls billOrders every
 * second, serves the world together with the live pages if --dev is given, and then prints where
 * and how to sign in.
 */
import { prepareFigures } from './company'
import { DEFAULT_ACCOUNTS, createWorld } from './server/api'
import { billOrders } from './features/orders/erp'
import { serve } from './server/server'

const { PORT = '8080', HOST, DEMO_PASSWORD, DEMO_ANSWER } = process.env

async function livePages() {
  // Imported only here, so a start without --dev doesn't load vite.
  const { createServer } = await import('vite')
  const vite = await createServer({
    appType: 'mpa',
    server: { middlewareMode: true, ws: { port: Number(PORT) + 1 } },
  })
  return vite.middlewares
}

const world = createWorld({
  password: DEMO_PASSWORD || DEFAULT_ACCOUNTS.password,
  answer: DEMO_ANSWER || DEFAULT_ACCOUNTS.answer,
  onMail: ({ to, text }) => console.log(`Mail to ${to}: ${text}`),
})

/**
 * Seconds become milliseconds, 10000 if the variable is unset or empty. The text "0" is truthy, so
 * it does give a delay of 0.
 */
const ERP_DELAY = Number(process.env.DEMO_ERP_SECONDS || 10) * 1000
setInterval(() => billOrders(world.company, ERP_DELAY), 1000)

const pages = process.argv.includes('--dev') ? await livePages() : undefined
const { url } = await serve(world, { port: Number(PORT), host: HOST || undefined, pages })

// Or the first to sign in would wait for them.
void prepareFigures(world.company, [...world.company.territories.values()])

console.log(`
Tova is running at ${url}

Sign in as ti@tova.example (or rsm@, zm@, ds@, ti_ibex@, support@ ...)
with ${DEMO_PASSWORD ? 'the password set in DEMO_PASSWORD' : `the password ${DEFAULT_ACCOUNTS.password}`}
`)
