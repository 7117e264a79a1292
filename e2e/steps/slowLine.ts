import { once } from 'node:events'
import { connect, createServer, type AddressInfo } from 'node:net'
import { Transform, pipeline } from 'node:stream'

const DELAY = 150
const BYTES_PER_MS = 100

/**
 * Another address for the same pages, over a line of 100 KB/s that all connections share, with 150 ms of delay.
 * The browser's own emulation would slow the page alone, and not its service worker.
 */
export async function slowLine(address: string) {
  const { hostname, port, pathname } = new URL(address)
  let freeAt = 0

  const up = () =>
    new Transform({
      transform: (piece: Buffer, _, pass) => void setTimeout(() => pass(null, piece), DELAY),
    })
  const down = () =>
    new Transform({
      transform(piece: Buffer, _, pass) {
        freeAt = Math.max(freeAt, performance.now()) + piece.length / BYTES_PER_MS
        setTimeout(() => pass(null, piece), freeAt - performance.now())
      },
    })

  const line = createServer((phone) => {
    // Either side may hang up.
    pipeline(phone, up(), connect(Number(port), hostname), down(), phone, () => {})
  }).listen(0, hostname)
  await once(line, 'listening')
  return {
    url: `http://${hostname}:${(line.address() as AddressInfo).port}${pathname}`,
    close: () => line.close(),
  }
}
