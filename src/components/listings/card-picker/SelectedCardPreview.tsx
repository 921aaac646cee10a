import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'

type SelectedCardPreviewProps = {
  image?: string | null
  name: string
  set?: string | null
  number?: string | null
  rarity?: string | null
  /** The card's page in the database of its game. */
  hubHref?: string | null
  onChange: () => void
}

/** The official card that a listing offers. */
export function SelectedCardPreview(card: SelectedCardPreviewProps) {
  return (
    <Panel>
      <div className="mb-2 flex items-center justify-between gap-3">
        <p className="font-semibold text-sm">Selected Card</p>
        <Button size="sm" onClick={card.onChange}>
          Change
        </Button>
      </div>
      <div className="flex gap-3.5">
        <div className="grid aspect-3/4 w-22 shrink-0 place-items-center overflow-hidden rounded-sm bg-ink/6 text-ink-faint text-xs">
          {card.image ? (
            <img src={card.image} alt={card.name} className="size-full object-contain" />
          ) : (
            'No image'
          )}
        </div>
        <div className="min-w-0 flex-1 space-y-1">
          <p className="break-words font-semibold leading-snug">{card.name}</p>
          {card.set && <p className="text-ink-soft text-sm">{card.set}</p>}
          {card.number && <p className="text-ink-soft text-sm">#{card.number}</p>}
          {card.rarity && <Badge tone="gold">{card.rarity}</Badge>}
          {card.hubHref && (
            <a href={card.hubHref} target="_blank" rel="noopener" className="link block w-fit pt-1 text-sm">
              View Card Hub →
            </a>
          )}
        </div>
      </div>
    </Panel>
  )
}
