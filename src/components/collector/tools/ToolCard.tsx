import { Link } from '@tanstack/react-router'
import { ArrowRightIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import type { Tool } from './tools'

const isOpenStatus = (status: string) => status === 'Beta' || status === 'New'

export function ToolCard({ tool }: { tool: Tool }) {
  if (!tool.to || !isOpenStatus(tool.status)) {
    return (
      <Panel
        aria-disabled
        title={`${tool.title} — Coming Soon`}
        className="flex h-full cursor-not-allowed flex-col opacity-60"
      >
        <ToolFace tool={tool}>
          <span className="text-ink-faint">In development</span>
          <span className="text-ink-faint">Soon</span>
        </ToolFace>
      </Panel>
    )
  }
  return (
    <Panel
      asChild
      className="flex h-full flex-col transition-[background-color] duration-150 hover:bg-raised"
    >
      <Link to={tool.to}>
        <ToolFace tool={tool}>
          {tool.cta}
          <ArrowRightIcon aria-hidden className="size-4" />
        </ToolFace>
      </Link>
    </Panel>
  )
}

function ToolFace({ tool, children: footer }: { tool: Tool; children: ReactNode }) {
  return (
    <>
      <div className="flex items-start justify-between">
        <span className="grid size-10 place-items-center rounded-md bg-gold/13 text-gold">
          <tool.icon aria-hidden className="size-5" />
        </span>
        <StatusChip status={tool.status} />
      </div>
      <h2 className="mt-3">{tool.title}</h2>
      <p className="mt-1 mb-3 flex-1 text-ink-soft text-md">{tool.desc}</p>
      <div className="flex items-center justify-between border-line border-t pt-3 font-semibold text-gold text-sm">
        {footer}
      </div>
    </>
  )
}

export function StatusChip({ status }: { status: string }) {
  return (
    <Badge tone={isOpenStatus(status) ? 'gold' : 'neutral'} className="uppercase tracking-wide">
      {status}
    </Badge>
  )
}
