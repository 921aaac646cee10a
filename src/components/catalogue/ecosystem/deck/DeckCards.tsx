/*
 * Three sections of the deck's page that show the same rows in different cuts: the full list
 * grouped by type, the core cards and the flex slots. Each takes the whole view, selects its rows
 * and turns each one into card props through cardOf, which also needs the view for the game and
 * the picture rule. The sections hold no state, and each shows an EcoEmpty when it has no rows to
 * list.
 */
import { ChevronRightIcon, FlameIcon, LayersIcon, WrenchIcon } from 'lucide-react'
import { HScroll } from '@/components/ui/h-scroll'
import { groupBy } from '@/lib/base/group-by'
import { pluralize } from '@/lib/base/pluralize'
import { type DeckRow, pickCoreCards, pickFlexSlots } from '@/lib/catalogue/ecosystem/deck-rows'
import { countCopies } from '@/lib/catalogue/ecosystem/eco-deck'
import { CardLine, CardLines } from '../CardLine'
import { CardTile, narrowSlotClass } from '../CardTile'
import { EcoEmpty, EcoSection } from '../EcoSection'
import { Tag } from '../Tag'
import { cardOf, type DeckView } from './deck-view'

const copiesTag = ({ qty }: DeckRow) => (
  <Tag isOnPicture className="text-ink text-xs">
    ×{qty}
  </Tag>
)

/**
 * The notice and the groups need no either-or, since zero rows also give zero groups. The subtitle
 * and the action read their totals from the deck, while each heading counts only the rows of its
 * own group.
 */
export function Decklist(view: DeckView) {
  const { deck, rows } = view
  return (
    <EcoSection
      icon={LayersIcon}
      title="Decklist"
      subtitle={`${deck.total} cards • tap any card to open its page`}
      action={`${deck.unique} unique`}
    >
      {rows.length === 0 && (
        <EcoEmpty
          title="Limited Holvane ecosystem data available."
          hint="This deck has no resolvable card entries yet."
        />
      )}
      {[...groupBy(rows, (row) => row.type)].map(([type, group]) => (
        <div key={type} className="mt-4">
          <div className="mb-2 flex items-baseline justify-between gap-3">
            <h3 className="text-ink-soft text-sm uppercase tracking-wide">{type}</h3>
            <span className="text-ink-faint text-xs">{pluralize(countCopies(group), 'card')}</span>
          </div>
          <ul className="grid grid-cols-3 gap-2 sm:grid-cols-5">
            {group.map((row) => (
              <li key={row.key}>
                <CardTile {...cardOf(view, row)} tag={copiesTag(row)} />
              </li>
            ))}
          </ul>
        </div>
      ))}
    </EcoSection>
  )
}

export function CoreCards(view: DeckView) {
  // pickCoreCards settles both which rows appear and their order. Nothing is sorted or cut here.
  const core = pickCoreCards(view.rows)
  return (
    <EcoSection icon={FlameIcon} title="Core Cards" subtitle="Highest-quantity entries in this public build">
      {core.length === 0 ? (
        <EcoEmpty title="Still gathering benchmark signals." />
      ) : (
        <CardLines>
          {core.map((row) => (
            <CardLine
              key={row.key}
              {...cardOf(view, row)}
              end={<ChevronRightIcon aria-hidden className="size-4.5 text-ink-faint" />}
            >
              ×{row.qty} copies · {row.type}
            </CardLine>
          ))}
        </CardLines>
      )}
    </EcoSection>
  )
}

export function FlexSlots(view: DeckView) {
  // These tiles sit in a sideways row instead of a grid, so each li needs narrowSlotClass to set
  // its width.
  const slots = pickFlexSlots(view.rows)
  return (
    <EcoSection
      icon={WrenchIcon}
      title="Flex / Tech Slots"
      subtitle="Single & double-copy variations in this build"
    >
      {slots.length === 0 ? (
        <EcoEmpty title="No flex slots detected in this build." />
      ) : (
        <HScroll>
          {slots.map((row) => (
            <li key={row.key} className={narrowSlotClass}>
              <CardTile {...cardOf(view, row)} tag={copiesTag(row)} meta={`${row.type} · flex slot`} />
            </li>
          ))}
        </HScroll>
      )}
    </EcoSection>
  )
}
