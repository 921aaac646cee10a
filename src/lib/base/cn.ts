import { type ClassValue, clsx } from 'clsx'

// A small replacement for tailwind-merge, which is many times its size. It only knows the utilities below. If
// two others conflict, such as transforms, filters, outline, order or logical sides (ps, me, start), it keeps
// both. A border class for all sides does not remove an earlier one for a single side ("border-t-2 border-0"),
// nor a rounded class one for a single corner, nor does `truncate` replace whitespace or overflow classes.

const LENGTH = String.raw`(\d[\d.]*|\[[\d.]+[a-z]+\])`

/**
 * Utilities whose stem doesn't identify the property: one property has several stems, or two share a stem.
 */
const FAMILIES: [family: string, utility: RegExp][] = [
  ['display', /^((inline-)?(block|flex|grid|table)|inline|contents|hidden)$/],
  ['position', /^(static|relative|absolute|fixed|sticky)$/],
  ['transform', /^((upper|lower|normal-)case|capitalize)$/],
  ['decoration', /^((no-)?underline|line-through)$/],
  ['text-size', new RegExp(String.raw`^text-(\d?x[sl]|sm|md|base|lg|${LENGTH})(/.+)?$`)],
  ['text-align', /^text-(left|center|right|start|end|justify)$/],
  ['text-wrap', /^text-(wrap|nowrap|balance|pretty)$/],
  ['text-overflow', /^text-(ellipsis|clip)$/],
  ['font-family', /^font-(sans|display|mono)$/],
  ['flex-direction', /^flex-(row|col)/],
  ['flex-wrap', /^flex-(no)?wrap/],
  ['bg-image', /^bg-(linear|radial|none|gold-sheen)/],
  ['bg-size', /^bg-(cover|contain)$/],
  ['bg-position', /^bg-(center|top|bottom|left|right)/],
  ['bg-repeat', /^bg-(no-)?repeat/],
  ['object-fit', /^object-(contain|cover|fill|none)$/],
  ['border-style', /^border-(solid|dashed|dotted|none)$/],
  ['border-collapse', /^border-(collapse|separate)$/],
  ['bg-clip', /^bg-clip-/],
  ['inset-ring', /^inset-ring(-\d+)?$/],
  ['inset-ring-color', /^inset-ring-/],
  ['ring-inset', /^ring-inset$/],
  ['shadow-size', /^shadow-(float|sheet|none|\[.+)$/],
]

/** Matches a border's or ring's width. The same stem can also be followed by its colour. */
const LINE_WIDTH = new RegExp(`^(border(?:-[xytrbl](?=-|$))?|ring(?:-offset)?)(?:-${LENGTH})?$`)

/** Matches all other classes that `cn` knows. Their stem names the property, such as "px" in "px-2". */
const STEM = new RegExp(
  `^(${[
    // The practice board's own classes start with "pt-" too, but set no padding.
    'p[xytrbl]?(?=-(?:[0-9[(]|px|safe))|m[xytrbl]?|(?:min-|max-)?[wh]|size|gap(?:-[xy])?|space-[xy]|inset(?:-[xy])?|top|right|bottom|left|z',
    'rounded(?:-(?:[trbl]|[tb][lr]))?|border(?:-[xytrbl]|-spacing)?|ring(?:-offset)?|bg|text|font|leading|tracking',
    'flex|shrink|grow|basis|items|justify(?:-items|-self)?|self|grid-(?:cols|rows)|(?:col|row)-span|aspect',
    'overflow(?:-[xy])?|whitespace|line-clamp|opacity|cursor|pointer-events|transition|duration|animate|fill',
  ].join('|')})(?:-|$)`,
)

/** The families that a shorthand also sets. */
const COVERS: Record<string, string[]> = {
  size: ['w', 'h'],
  gap: ['gap-x', 'gap-y'],
  inset: ['inset-x', 'inset-y', 'top', 'right', 'bottom', 'left'],
  overflow: ['overflow-x', 'overflow-y'],
  rounded: ['rounded-t', 'rounded-r', 'rounded-b', 'rounded-l'],
  'text-size': ['leading'],
  p: ['px', 'py', 'pt', 'pr', 'pb', 'pl'],
  px: ['pl', 'pr'],
  py: ['pt', 'pb'],
  m: ['mx', 'my', 'mt', 'mr', 'mb', 'ml'],
  mx: ['ml', 'mr'],
  my: ['mt', 'mb'],
}

const settings = new Map<string, string[]>()

/**
 * Joins classes; if two set the same property, the later one wins. It knows the utilities with which pages
 * adjust the UI kit's components, and keeps all others as they are.
 */
export function cn(...classes: ClassValue[]) {
  const taken = new Set<string>()
  const kept: string[] = []
  for (const name of clsx(classes).split(/\s+/).filter(Boolean).reverse()) {
    const set = settings.get(name) ?? readSettings(name)
    settings.set(name, set)
    if (taken.has(set[0]!)) continue
    for (const setting of set) taken.add(setting)
    kept.push(name)
  }
  return kept.reverse().join(' ')
}

/** Returns what a class sets: its own property, then those that it covers. "px-2" sets px, pl and pr. */
function readSettings(name: string): string[] {
  const [, variants, utility = '', important] = /^(.*:(?![^[]*\]))?-?(.*?)(!?)$/.exec(name) ?? []
  const family = familyOf(utility)
  if (!family) return [name]
  return [family, ...(COVERS[family] ?? [])].map((set) => `${variants ?? ''}${important}.${set}`)
}

function familyOf(utility: string) {
  const named = FAMILIES.find(([, pattern]) => pattern.test(utility))
  if (named) return named[0]
  const line = LINE_WIDTH.exec(utility)
  return line ? `${line[1]}-width` : STEM.exec(utility)?.[1]
}
