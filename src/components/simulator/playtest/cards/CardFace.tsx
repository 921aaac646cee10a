/*
 * Draws a card's face at whatever size the caller's class gives it. It shows the art if there is a
 * usable address and a text version otherwise, with cost and power laid over either. To assistive
 * technology the whole face is one image, described by describeCard.
 */
import { cn } from '@/lib/base/cn'
import { hasKeyword } from '@/lib/dozad-keywords'
import type { CardLookup } from '@/lib/one-piece-cards'
import { tintOf } from './card-colors'
import { useCardArt } from './use-card-art'

type CardFaceProps = {
  /** The deck-list entry. */
  name: string
  /**
   * Without a card in it, the face reads "Loading…", unless the status says that the card is
   * unknown.
   */
  lookup: CardLookup | undefined
  /** The figures to show over the art, which is too small to read. Without art they always show. */
  figures?: readonly ('cost' | 'power')[]
  /** Sets the card's size and border. */
  className?: string
}

/**
 * An undefined lookup gives false, which keeps a card that is still loading apart from one that
 * was not found.
 */
export const isUnknownCard = (lookup: CardLookup | undefined) =>
  lookup?.status === 'no_match' || lookup?.status === 'unknown'

/** A card's art or, without it, all that players need to know. The font grows with the card's width. */
export function CardFace({ name, lookup, figures = [], className }: CardFaceProps) {
  const data = lookup?.card
  // When the image fails, the hook's onError drops src, and the next render falls back to
  // TextFace.
  const art = useCardArt(data)
  // The typeof check lets a cost or power of 0 through. With art and figures set to ['power'],
  // only the power shows; if the art then fails, the cost appears too.
  const shows = (figure: 'cost' | 'power') =>
    typeof data?.[figure] === 'number' && (!art.src || figures.includes(figure))
  // The font size sits on the inner span because cqw units measure an ancestor container, never
  // the element itself. At an inner width of 80px, 15cqw gives 12px; at 40px it would give 6px, so
  // the clamp holds it at 9px.
  return (
    <span
      role="img"
      aria-label={describeCard(name, lookup)}
      className={cn('@container relative block select-none overflow-hidden rounded-[6px] border', className)}
      style={{ background: tintOf(data?.color) }}
    >
      <span className="absolute inset-0 text-[length:clamp(9px,15cqw,17px)] text-ink leading-[1.1]">
        {art.src ? (
          <img {...art} alt={data?.name || name} draggable={false} className="size-full object-cover" />
        ) : (
          <TextFace name={name} lookup={lookup} />
        )}
        {shows('cost') && (
          <span className="price absolute top-[0.15em] left-[0.15em] grid size-[1.6em] place-items-center rounded-full bg-ink text-on-gold">
            {data?.cost}
          </span>
        )}
        {shows('power') && (
          <span className="price absolute inset-x-0 bottom-0 bg-black/55 py-[0.1em] text-center text-[1.1em]">
            {data?.power}
          </span>
        )}
      </span>
    </span>
  )
}

function TextFace({ name, lookup }: Pick<CardFaceProps, 'name' | 'lookup'>) {
  const data = lookup?.card
  // Without a card code, the deck-list entry stands in. The name gets its own line only if it
  // differs from this, so the same text is not shown twice.
  const code = data?.cardCode || name
  const isUnknown = isUnknownCard(lookup)
  const kind = data ? data.type || 'Art Unavailable' : 'Loading…'
  // Boolean() is needed for a counter of 0, which React would otherwise print as text. On faces up
  // to 52px wide, the type line gives way if the card has power.
  return (
    <span className="flex size-full flex-col items-center justify-center gap-[0.15em] px-[0.15em] pt-[1.7em] pb-[1.4em] text-center">
      {Boolean(data?.counter) && (
        <span className="absolute top-[0.5em] right-[0.3em] font-semibold text-[0.85em]">
          +{data?.counter}
        </span>
      )}
      {data?.name && data.name !== code && (
        <span className="line-clamp-2 max-w-full shrink-0 font-semibold">
          {/* Lets "Monkey.D.Luffy" break after a dot */}
          {data.name.replaceAll('.', '.\u200b')}
        </span>
      )}
      <span className="max-w-full text-[0.8em] text-ink/85">{code}</span>
      <span
        className={cn(
          'text-[0.8em] text-ink/85',
          isUnknown && 'text-bad',
          data?.power && '@max-[52px]:hidden',
        )}
      >
        {isUnknown ? 'Missing Card Data' : kind}
        {hasKeyword(data, 'Blocker') && ' ⛨'}
      </span>
    </span>
  )
}

/**
 * Missing parts drop out, but a zero stays because it is already inside a string: name "A", type
 * "Event", cost 0 and no power give "A, Event, cost 0".
 */
function describeCard(name: string, lookup: CardLookup | undefined): string {
  const data = lookup?.card
  return [
    data?.name || name,
    data?.type,
    typeof data?.cost === 'number' && `cost ${data.cost}`,
    typeof data?.power === 'number' && `power ${data.power}`,
  ]
    .filter(Boolean)
    .join(', ')
}
