import { expect, test } from 'vitest'
import { cn } from './cn'

test.each([
  ['px-4 py-2 pt-1', 'p-0', 'p-0'],
  ['pt-dev-only pt-safe-4', 'py-0', 'pt-dev-only py-0'],
  ['p-4', 'pt-0', 'p-4 pt-0'],
  ['mt-2 flex', '-mt-1 hidden', '-mt-1 hidden'],
  ['text-md text-ink text-left', 'text-[11px] text-bad/80', 'text-left text-[11px] text-bad/80'],
  [
    'border border-line border-t-2',
    'border-gold border-dashed',
    'border border-t-2 border-gold border-dashed',
  ],
  ['bg-surface hover:bg-raised', 'bg-gold', 'hover:bg-raised bg-gold'],
  ['[&_svg:not(.a)]:size-4 h-11', '[&_svg:not(.a)]:size-5', 'h-11 [&_svg:not(.a)]:size-5'],
  ['flex flex-col flex-1 font-display', 'flex-row font-bold', 'flex flex-1 font-display flex-row font-bold'],
  ['price touch-target', 'link', 'price touch-target link'],
])('"%s" is merged with "%s"', (base, added, expected) => {
  expect(cn(base, false, added)).toBe(expected)
})
