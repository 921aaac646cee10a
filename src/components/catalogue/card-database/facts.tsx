import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'

type Fact = string | null | undefined | false

/** Each once: a set's id and its code are often the same. */
const present = (facts: readonly Fact[]) => [...new Set(facts.flatMap((fact) => fact || []))]

/** Those that are there, in one line. */
export const joinFacts = (...facts: Fact[]) => present(facts).join(' · ')

/** A set's size and day. Where the line is too long it breaks between the two, never inside the date. */
export function SizeAndRelease({ size, date, className }: { size: Fact; date: Fact; className?: string }) {
  return (
    <p className={className}>
      {size}
      {size && date && ' · '}
      <span className="whitespace-nowrap">{date}</span>
    </p>
  )
}

/** A plain badge for each fact that is there; children come first. */
export function FactBadges({ facts = [], children }: { facts?: readonly Fact[]; children?: ReactNode }) {
  return (
    <div className="flex flex-wrap items-center gap-1.5 empty:hidden">
      {children}
      {present(facts).map((fact) => (
        <Badge key={fact} className="wrap-anywhere">
          {fact}
        </Badge>
      ))}
    </div>
  )
}

/** For the `lang` of a name that may be Japanese: browsers choose the glyphs by it, and screen readers the voice. */
export const languageOf = (name: string) => (/[\u3040-\u30ff\u4e00-\u9fff]/.test(name) ? 'ja' : undefined)
