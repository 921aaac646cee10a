import { Button } from '@/components/ui/button'
import { Checkbox } from '@/components/ui/checkbox'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { php } from '@/lib/collector/portfolio/figures'
import { labelGame } from '@/lib/collector/portfolio/holding-terms'
import type { ShareableItem } from '@/lib/collector/portfolio/share/own-share.server'
import type { Selection } from '@/lib/collector/portfolio/share/share-draft'
import { NOTHING_TO_SHARE } from '@/lib/collector/portfolio/share/share-settings'
import { Thumbnail } from '../CardSummary'
import { type DraftProps, ShareSection } from './ShareSection'

type ItemSectionProps = DraftProps & { selection: Selection; isLoading: boolean }

function toggle(values: Iterable<string>, value: string) {
  const toggled = new Set(values)
  if (!toggled.delete(value)) toggled.add(value)
  return toggled
}

export function GamesSection({
  onChange,
  selection: { availableGames, games },
  isLoading,
}: ItemSectionProps) {
  return (
    <ShareSection title="Include games">
      {availableGames.length === 0 ? (
        <p className="text-ink-soft text-sm">
          {isLoading ? 'Loading your portfolio…' : 'No items in your portfolio yet.'}
        </p>
      ) : (
        <ChipRow wrap aria-label="Include games">
          {availableGames.map((game) => (
            <Chip
              key={game}
              selected={games.includes(game)}
              onClick={() => onChange({ games: [...toggle(games, game)] })}
            >
              {labelGame(game)}
            </Chip>
          ))}
        </ChipRow>
      )}
    </ShareSection>
  )
}

export function CardsSection({ draft, onChange, selection, isLoading }: ItemSectionProps) {
  const { items, offered, visible } = selection
  return (
    <ShareSection title={`Include cards (${visible.length}/${items.length})`} startsClosed>
      <div className="flex gap-2">
        <Button size="sm" onClick={() => onChange({ excludedIds: new Set() })}>
          Select all
        </Button>
        <Button
          size="sm"
          disabled={isLoading}
          onClick={() => onChange({ excludedIds: new Set(items.map((item) => item.id)) })}
        >
          Clear all
        </Button>
      </div>
      {items.length === 0 && (
        <p className="text-ink-soft text-sm">
          {isLoading ? 'Loading items…' : 'No items in your portfolio.'}
        </p>
      )}
      <div className="max-h-72 overflow-y-auto px-1">
        {offered.map((item) => (
          <Checkbox
            key={item.id}
            className="items-center py-1.5"
            label={<ItemLine item={item} />}
            checked={!draft.excludedIds.has(item.id)}
            onChange={() => onChange({ excludedIds: toggle(draft.excludedIds, item.id) })}
          />
        ))}
      </div>
      {!isLoading && visible.length === 0 && (
        <p role="alert" className="text-bad text-sm">
          {NOTHING_TO_SHARE}
        </p>
      )}
    </ShareSection>
  )
}

function ItemLine({ item }: { item: ShareableItem }) {
  return (
    <span className="flex items-center gap-2.5">
      <Thumbnail src={item.imageUrl} className="w-8" />
      <span className="grid min-w-0 flex-1">
        <span className="truncate text-md">{item.cardName}</span>
        <span className="font-normal text-ink-soft text-xs">
          {labelGame(item.game)} · ×{item.quantity}
        </span>
      </span>
      <span className="price text-sm">{php(item.totalReferencePhp)}</span>
    </span>
  )
}
