import { SparklesIcon } from 'lucide-react'
import { StatusChip, ToolCard } from './ToolCard'
import { TOOLS } from './tools'

export function TraderToolsPage() {
  return (
    <>
      <header className="flex gap-3">
        <span className="grid size-11 shrink-0 place-items-center rounded-md bg-gold/13 text-gold">
          <SparklesIcon aria-hidden className="size-5.5" />
        </span>
        <div>
          <div className="flex items-center gap-2">
            <h1>Trader Tools</h1>
            <StatusChip status="Beta" />
          </div>
          <p className="mt-1 text-ink-soft text-md">
            A serious utility suite for collectors, players, sellers, breakers and traders.
          </p>
        </div>
      </header>
      <ul className="mt-5 grid gap-3 sm:grid-cols-2">
        {TOOLS.map((tool) => (
          <li key={tool.title}>
            <ToolCard tool={tool} />
          </li>
        ))}
      </ul>
      <p className="mt-6 text-center text-ink-faint text-xs">
        Trader Tools is in Beta. More tools rolling out soon.
      </p>
    </>
  )
}
