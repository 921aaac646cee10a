import type { ComponentProps } from 'react'
import type { EffectTargetView } from '@/lib/simulator/playtest/effects/host'

type CardRowProps = ComponentProps<'button'> & { name: string; detail?: string; tag?: string }

/** One card of a list to choose from. */
export function CardRow({ name, detail, tag, ...props }: CardRowProps) {
  return (
    <button
      type="button"
      className="flex min-h-11 w-full items-center gap-3 rounded-md border border-line bg-surface px-3 py-1 text-left not-disabled:hover:border-gold/55 disabled:text-ink-faint aria-pressed:border-gold/55 aria-pressed:bg-gold/16"
      {...props}
    >
      <CardName name={name} detail={detail} />
      {tag && <span className="shrink-0 text-ink-soft text-xs">{tag}</span>}
    </button>
  )
}

export function CardName({ name, detail }: { name: string; detail?: string }) {
  return (
    <span className="min-w-0 flex-1">
      <span className="block truncate font-semibold text-md">{name}</span>
      {detail && <span className="block text-ink-soft text-xs">{detail}</span>}
    </span>
  )
}

/**
 * Returns the traits that a step's filter checks. Players can't look them up: the dialog covers the table,
 * and the cards in a deck are face down.
 */
export function traitsOf({ cost, type, family }: EffectTargetView): string {
  return [cost !== null && `cost ${cost}`, type, family].filter(Boolean).join(' · ')
}
