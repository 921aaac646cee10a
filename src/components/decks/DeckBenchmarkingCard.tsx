import { Link } from '@tanstack/react-router'
import { ArrowRightIcon, LayersIcon } from 'lucide-react'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'

/** A link to the hand tester. Pages that show it don't load the tester's code. */
export function DeckBenchmarkingCard({ className }: { className?: string }) {
  return (
    <Panel asChild className={cn('flex items-start gap-3 hover:bg-raised', className)}>
      <Link to="/tools/test-hand">
        <span className="grid size-10 shrink-0 place-items-center rounded-md bg-gold/13 text-gold">
          <LayersIcon aria-hidden className="size-5" />
        </span>
        <div>
          <h2>Deck Benchmarking</h2>
          <p className="mt-0.5 text-ink-soft text-md">
            Test opening hands, analyze deck consistency, and benchmark decks against Holvane tools.
          </p>
          <span className="mt-2 flex items-center gap-1.5 font-semibold text-gold text-sm">
            Try Simulator <ArrowRightIcon aria-hidden className="size-4" />
          </span>
        </div>
      </Link>
    </Panel>
  )
}
