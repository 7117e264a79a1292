const encoder = new TextEncoder()

/** What `encode` gives, which takes five times as long for a photo: its text has one byte for each character. */
export function utf8(text: string): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(text.length)
  return encoder.encodeInto(text, bytes).read === text.length ? bytes : encoder.encode(text)
}
