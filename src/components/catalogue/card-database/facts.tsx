import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'

type Fact = string | null | undefined | false

/** Drops missing and repeated facts: a set's id and its code are often the same. */
const present = (facts: readonly Fact[]) => [...new Set(facts.flatMap((fact) => fact || []))]

/** Joins the facts that exist into one line. */
export const joinFacts = (...facts: Fact[]) => present(facts).join(' · ')

/** A set's size and release date. A line that is too long breaks between the two, never inside the date. */
export function SizeAndRelease({ size, date, className }: { size: Fact; date: Fact; className?: string }) {
  return (
    <p className={className}>
      {size}
      {size && date && ' · '}
      <span className="whitespace-nowrap">{date}</span>
    </p>
  )
}

/** A badge for each fact that exists, after the children. */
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

/**
 * Returns the `lang` of a name that may be Japanese. Browsers use it to choose the glyphs, and screen readers
 * to choose the voice.
 */
export const languageOf = (name: string) => (/[\u3040-\u30ff\u4e00-\u9fff]/.test(name) ? 'ja' : undefined)
