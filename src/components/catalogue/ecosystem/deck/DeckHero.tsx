/*
 * Draws the top of the deck's page: picture, name, tags, three figures and a row of disabled
 * buttons. Everything comes from the deck in the view, and isOnePiece decides the game's name, the
 * tag's tone and whether a leader picture and code are passed on. The component has no state and
 * no handlers.
 */
import { Button } from '@/components/ui/button'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { formatDay } from '@/lib/base/format-date'
import { EcoPicture } from '../EcoPicture'
import { Tag, Tags } from '../Tag'
import type { DeckView } from './deck-view'

/** Buttons that do nothing. They are disabled, so that nobody thinks that a deck was saved. */
const IDLE_ACTIONS = ['Benchmark Deck', 'Buy Missing', 'View Cards', 'Save Deck']

/**
 * Tags lose their duplicates before the cut to five, so repeats don't use up places, and each tag
 * can serve as a React key. For example, the tags a, a, b, c, d, e show all five different values;
 * cutting first would drop e. The fallback tag appears only if the deck has no tags.
 */
export function DeckHero({ deck, isOnePiece }: DeckView) {
  const gameName = isOnePiece ? 'One Piece' : 'Pokémon'
  return (
    <header className="grid grid-cols-1 gap-3">
      <div className="flex items-start gap-4">
        <EcoPicture
          isHero
          src={isOnePiece ? deck.leader_image_url : null}
          code={isOnePiece ? deck.leader_code : null}
          name={deck.leader_name}
          alt={deck.leader_name}
          className="w-28 rounded-sm sm:w-36"
        />
        <div className="grid min-w-0 grid-cols-1 gap-1.5">
          <Tags>
            <Tag tone={isOnePiece ? 'hot' : 'staple'}>{gameName}</Tag>
            <Tag tone="rising">Public Deck</Tag>
          </Tags>
          <h1 className="wrap-anywhere max-sm:text-xl">{deck.name}</h1>
          <p className="truncate text-ink-soft">{deck.leader_name}</p>
          <Tags>
            {[...new Set(deck.tags)].slice(0, 5).map((tag) => (
              <Tag key={tag}>{tag}</Tag>
            ))}
            {deck.tags.length === 0 && <Tag tone="niche">Emerging archetype in Holvane</Tag>}
          </Tags>
        </div>
      </div>
      <FigureGrid className="grid-cols-3 [&_dd]:whitespace-normal">
        <FigureTile label="Cards" value={deck.total} sub={`${deck.unique} unique`} />
        <FigureTile label="Format" value={deck.format} sub={gameName} />
        <FigureTile label="Updated" value={formatDay(deck.updated_at)} sub="Public ecosystem" />
      </FigureGrid>
      <div className="grid grid-cols-2 gap-2 sm:grid-cols-4">
        {IDLE_ACTIONS.map((label) => (
          <Button key={label} size="sm" disabled>
            {label}
          </Button>
        ))}
      </div>
    </header>
  )
}
