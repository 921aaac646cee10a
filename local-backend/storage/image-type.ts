/** The image types that browsers render without running scripts in them. */
const SIGNATURES: [type: string, matches: (bytes: Buffer) => boolean][] = [
  ['image/jpeg', (bytes) => bytes.readUIntBE(0, 3) === 0xffd8ff],
  ['image/png', (bytes) => bytes.toString('latin1', 0, 8) === '\x89PNG\r\n\x1a\n'],
  ['image/gif', (bytes) => /^GIF8[79]a/.test(bytes.toString('latin1', 0, 6))],
  ['image/webp', (bytes) => /^RIFF.{4}WEBP/s.test(bytes.toString('latin1', 0, 12))],
  ['image/avif', (bytes) => /^ftypavi[fs]/.test(bytes.toString('latin1', 4, 12))],
]

export function isRasterImage(type: string): boolean {
  return SIGNATURES.some(([known]) => known === type)
}

/** Returns the type of an image, judging by its first bytes; `undefined` for other files. */
export function recogniseImage(bytes: Buffer): string | undefined {
  if (bytes.length < 12) return undefined
  return SIGNATURES.find(([, matches]) => matches(bytes))?.[0]
}
