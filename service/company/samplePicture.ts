/*
 * Draws a grey page pixel by pixel and packs it into a PNG with nothing but zlib. `greyAt` settles
 * the shade of a point, `drawPage` gathers the shades into rows, and `chunk` frames each part of
 * the format. The page is drawn at the first request and its text kept in `drawn`, so later calls
 * return the same string without drawing.
 */
import { crc32, deflateSync } from 'node:zlib'

const WIDTH = 420
const HEIGHT = 594
const MARGIN = 40
const LINE_HEIGHT = 30

/**
 * The tests run from the outside in, and the first that applies decides: margin, heading, foot,
 * then the lines of writing between. The later ones rely on the margin being gone already.
 */
function greyAt(x: number, y: number) {
  // The distance to the nearest border. Distances of exactly 16 and 20 give two thin lines, a
  // double frame.
  const edge = Math.min(x, y, WIDTH - 1 - x, HEIGHT - 1 - y)
  if (edge < MARGIN) return edge === 16 || edge === 20 ? 90 : 250
  if (y < 100) return y > 60 && y < 84 && Math.abs(x - WIDTH / 2) < 110 ? 70 : 250
  // A ring around (320, 505): points between 33 and 39 pixels from the centre are dark, like a
  // round stamp.
  if (y > 450) return Math.abs(Math.hypot(x - 320, y - 505) - 36) < 3 ? 110 : 250
  // Gives the writing a ragged right edge. At y = 120 it is row 4, and 4 * 53 % 130 is 82, so the
  // line ends at 298; the next row gives 5 and ends at 375.
  const lineEnd = WIDTH - MARGIN - ((Math.floor(y / LINE_HEIGHT) * 53) % 130)
  return y % LINE_HEIGHT < 8 && x < lineEnd ? 180 : 250
}

/**
 * A PNG chunk is length, type, data and checksum. The length counts the data alone, but the
 * checksum covers type and data, hence `subarray(4, -4)`. An empty IEND still takes 12 bytes.
 */
function chunk(type: string, data: Buffer) {
  const framed = Buffer.concat([Buffer.alloc(4), Buffer.from(type), data, Buffer.alloc(4)])
  framed.writeUInt32BE(data.length)
  framed.writeUInt32BE(crc32(framed.subarray(4, -4)), framed.length - 4)
  return framed
}

let drawn: string | undefined

/** A PNG, as base64, that looks like a scanned page. It stands for the papers of the sample company. */
export const samplePicture = () => (drawn ??= drawPage())

function drawPage() {
  const header = Buffer.alloc(13)
  header.writeUInt32BE(WIDTH)
  header.writeUInt32BE(HEIGHT, 4)
  // Eight bits for a pixel. The four bytes after it stay zero, which in PNG means greyscale, the
  // standard compression and filtering, and no interlacing.
  header.writeUInt8(8, 8)

  // Each row begins with a zero: no filter.
  const rows = Buffer.alloc((WIDTH + 1) * HEIGHT)
  for (let y = 0; y < HEIGHT; y++)
    for (let x = 0; x < WIDTH; x++) rows[y * (WIDTH + 1) + 1 + x] = greyAt(x, y)

  // The signature needs `latin1`: as UTF-8, its first character would become two bytes. IHDR has
  // to come first and IEND last.
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ]).toString('base64')
}
