import type { LucideIcon } from 'lucide-react'
import type { ComponentProps, ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { FigureTile } from '@/components/ui/figure-tile'
import { cn } from '@/lib/base/cn'

export function Stat({ label, value, highlight }: { label: string; value: ReactNode; highlight?: boolean }) {
  return <FigureTile label={label} value={<span className={cn(highlight && 'text-warn')}>{value}</span>} />
}

export function ReportPart({
  title,
  icon: Icon,
  children,
}: {
  title: string
  icon?: LucideIcon
  children: ReactNode
}) {
  return (
    <div className="flex flex-col gap-1.5">
      <h4 className="flex items-center gap-1.5 font-sans font-semibold text-sm">
        {Icon && <Icon aria-hidden className="size-4 shrink-0 text-ink-soft" />}
        {title}
      </h4>
      {children}
    </div>
  )
}

type NumberedListProps<Item> = { items: Item[]; limit?: number; children: (item: Item) => ReactNode }

export function NumberedList<Item>({ items, limit = items.length, children: draw }: NumberedListProps<Item>) {
  return (
    <ol className="wrap-anywhere list-decimal space-y-1 pl-7 text-ink-soft text-sm [&_b]:font-semibold [&_b]:text-ink">
      {items.slice(0, limit).map((item, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the items hold no state, and some repeat
        <li key={index}>{draw(item)}</li>
      ))}
      {items.length > limit && <li className="list-none italic">…and {items.length - limit} more.</li>}
    </ol>
  )
}

export type Tag = { text: string; tone?: ComponentProps<typeof Badge>['tone'] }

export function Tags({ tags }: { tags: Tag[] }) {
  return (
    <p className="flex flex-wrap gap-1">
      {tags.map(({ text, tone }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the tags hold no state, and some repeat
        <Badge key={index} tone={tone}>
          {text}
        </Badge>
      ))}
    </p>
  )
}
