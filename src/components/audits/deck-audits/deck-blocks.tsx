/*
 * Shared display pieces for the screens of the deck audits: badges, captioned conclusions,
 * bordered sections, raw JSON and an expandable list. They draw what the caller passes in and load
 * nothing themselves. The one piece of state declared here is the switch in TopRows, which decides
 * how many rows its two callbacks receive.
 */
import { type ReactNode, useState } from 'react'
import { Block, Note, RawText } from '@/components/audits/frame/blocks'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import type { SourceTag } from '@/lib/audits/deck-audits/query-sources'
import type { Tone } from '@/lib/audits/frame/tone'
import { localTime, type Stamped, toJson } from './deck-audit'

/**
 * Keyed by every SourceTag, so adding a tag fails type checking until it is given a tone here.
 */
const SOURCE_TONES: Record<SourceTag, Tone> = {
  override: 'violet',
  backend: 'info',
  external: 'teal',
  none: 'bad',
}

export const sourceBadge = (source: SourceTag) => <Badge tone={SOURCE_TONES[source]}>{source}</Badge>

/**
 * Zero gives undefined rather than a tone, which leaves the tile unmarked: 0 yields undefined, 3
 * yields 'bad'.
 */
export const badIfAny = (count: number): Tone | undefined => (count > 0 ? 'bad' : undefined)

/**
 * Each item is also its React key, so the strings in one list have to be distinct. Without toneOf
 * the badge receives an undefined tone.
 */
export function Badges({ items, toneOf }: { items: string[]; toneOf?: (item: string) => Tone }) {
  return (
    <div className="flex flex-wrap gap-1">
      {items.map((item) => (
        <Badge key={item} tone={toneOf?.(item)} className="font-mono">
          {item}
        </Badge>
      ))}
    </div>
  )
}

/** A report's conclusion under a caption. */
export function Verdict({ caption, tone, children }: { caption: string; tone: Tone; children: ReactNode }) {
  return (
    <Note tone={tone}>
      <p className="font-semibold">{caption}</p>
      <div className="mt-1 grid grid-cols-1 gap-1.5 whitespace-pre-line text-ink">{children}</div>
    </Note>
  )
}

type DeckBlockProps = {
  name: string
  id?: string
  /** A small line under the name. */
  facts?: string
  badge?: ReactNode
  children: ReactNode
}

export function DeckBlock({ name, id, facts, badge, children }: DeckBlockProps) {
  return (
    <div className="grid grid-cols-1 content-start gap-2.5 border-line border-t pt-3.5">
      <div>
        <div className="flex items-start justify-between gap-2">
          <h4 className="font-semibold text-md">
            {name} {id && <span className="font-normal font-sans text-ink-faint text-xs">({id})</span>}
          </h4>
          {badge}
        </div>
        {facts && <Note>{facts}</Note>}
      </div>
      {children}
    </div>
  )
}

/** Shows its children side by side on wide screens. */
export function Panes({ children }: { children: ReactNode }) {
  return <div className="grid grid-cols-1 items-start gap-3.5 md:grid-cols-2">{children}</div>
}

export function RawJson({ title, note, value }: { title: string; note?: ReactNode; value: unknown }) {
  return (
    <Block title={title} note={note}>
      <RawText wraps>{toJson(value)}</RawText>
    </Block>
  )
}

/**
 * A missing sentence is filtered out before the join, so the note then starts directly with
 * "Generated" and has no leading space.
 */
export const Generated = ({ report, after }: { report: Stamped; after?: string }) => (
  <Note>{[after, `Generated ${localTime(report)}`].filter(Boolean).join(' ')}</Note>
)

const TOP_ROWS = 50

/**
 * Both callbacks are fed from the same slice, so a caption built in footer agrees with the rows
 * that draw received.
 */
type TopRowsProps<Row> = {
  rows: Row[]
  draw(shown: Row[]): ReactNode
  footer(shownCount: number): ReactNode
}

/** The first rows of a long list, with a button that shows all of them. */
export function TopRows<Row>({ rows, draw, footer }: TopRowsProps<Row>) {
  const [showsAll, setShowsAll] = useState(false)
  // With 120 rows, draw gets the first 50 and the button reads "Show all 120"; after a click draw
  // and footer work with 120. With 50 rows or fewer the slice is already the full list, and the
  // button is left out.
  const shown = showsAll ? rows : rows.slice(0, TOP_ROWS)
  return (
    <>
      {draw(shown)}
      <div className="flex flex-wrap items-center justify-between gap-2">
        {footer(shown.length)}
        {rows.length > TOP_ROWS && (
          <Button variant="ghost" size="sm" onClick={() => setShowsAll(!showsAll)}>
            {showsAll ? `Show top ${TOP_ROWS}` : `Show all ${rows.length}`}
          </Button>
        )}
      </div>
    </>
  )
}
