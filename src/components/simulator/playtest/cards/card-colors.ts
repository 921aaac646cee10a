const PRINTED = new Map([
  ['red', '#7a2b2f'],
  ['green', '#1d5a45'],
  ['blue', '#254a80'],
  ['purple', '#553a80'],
  ['black', '#34363d'],
  ['yellow', '#66530f'],
])

/** Returns the background of a card without art: its printed colours, dark enough for white text. */
export function tintOf(color: string | null | undefined): string {
  const tints = (color?.toLowerCase().split(/\W+/) ?? []).flatMap((name) => PRINTED.get(name) ?? [])
  const [first = 'var(--color-raised)', second = first] = tints
  return `linear-gradient(135deg, ${first} 35%, ${second} 65%)`
}
