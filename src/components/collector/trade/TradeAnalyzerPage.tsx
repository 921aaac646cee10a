/*
 * Holds the whole trade in component state: two sides and the notes, which are lost when the page
 * unmounts. Each side goes to its own panel together with its setter, while the outlook reads
 * both. The badge in the header is derived from the two sides on each render. Sharing builds the
 * summary at the click, from the values and time of that moment.
 */
import { RotateCcwIcon, Share2Icon } from 'lucide-react'
import { useState } from 'react'
import { ToolHeader } from '@/components/collector/tools/ToolHeader'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { Textarea } from '@/components/ui/textarea'
import { newSide } from '@/lib/collector/trade/trade-item'
import { buildSummary, shareSummary } from '@/lib/collector/trade/trade-summary'
import { mixLabel } from '@/lib/collector/trade/valuation'
import { SidePanel } from './SidePanel'
import { TradeOutlook } from './TradeOutlook'

/**
 * Keyed by the tone that `mixLabel` returns. A new tone there needs an entry here.
 */
const MODE_TONES = { smart: 'good', mixed: 'warn', manual: 'neutral', insufficient: 'neutral' } as const

export function TradeAnalyzerPage() {
  // The initializer is a function, so a new side isn't built on every render. The state setters
  // accept updater functions, which is what `SidePanel` passes to `setSide`.
  const [your, setYour] = useState(() => newSide('Your Side'))
  const [their, setTheir] = useState(() => newSide('Their Side'))
  const [notes, setNotes] = useState('')
  const mode = mixLabel(your, their)

  function reset() {
    // Only the label is carried over; passing it on keeps the two panels named as before.
    setYour(newSide(your.label))
    setTheir(newSide(their.label))
    setNotes('')
  }

  return (
    <>
      <ToolHeader title="Smart Trade Analyzer">
        <span className="mr-2 max-sm:hidden">Holvane-powered fairness check for raw & slab trades.</span>
        <Badge tone={MODE_TONES[mode.tone]}>{mode.label}</Badge>
      </ToolHeader>
      <div className="grid grid-cols-1 items-start gap-5 md:grid-cols-2 md:gap-3">
        <SidePanel side={your} setSide={setYour} />
        <SidePanel side={their} setSide={setTheir} />
      </div>
      <TradeOutlook your={your} their={their} />
      <Field label="Notes (optional)" className="mt-4">
        <Textarea
          rows={2}
          placeholder="Any context for this trade…"
          value={notes}
          onChange={(event) => setNotes(event.target.value)}
        />
      </Field>
      <div className="mt-4 flex gap-2.5">
        <Button
          variant="main"
          className="flex-1"
          onClick={() => shareSummary(buildSummary(your, their, notes, new Date()))}
        >
          <Share2Icon aria-hidden />
          Share summary
        </Button>
        <Button onClick={reset}>
          <RotateCcwIcon aria-hidden />
          Reset
        </Button>
      </div>
      <p className="mt-4 text-center text-ink-faint text-xs">
        Holvane references are estimates. Final trade decisions depend on condition, liquidity, demand, and
        buyer/seller agreement.
      </p>
    </>
  )
}
