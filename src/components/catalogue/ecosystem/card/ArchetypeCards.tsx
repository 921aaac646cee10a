import { CrownIcon, LinkIcon, SparklesIcon } from 'lucide-react'
import { HScroll } from '@/components/ui/h-scroll'
import type { CardFrequency, LeaderArchetypeStats } from '@/lib/catalogue/ecosystem/leader-stats'
import type { CardEcosystemView } from '@/lib/catalogue/ecosystem/use-card-ecosystem'
import { CardTile, narrowSlotClass } from '../CardTile'
import { EcoEmpty, EcoSection } from '../EcoSection'
import { Tag, type TagTone } from '../Tag'

/** The cards that decks with this leader contain. */
export function ArchetypeCards({
  view,
  archetype,
}: {
  view: CardEcosystemView
  archetype: LeaderArchetypeStats
}) {
  const { core, tech, usuallyPlayedWith, deckCount } = archetype
  return (
    <>
      {core.length > 0 && (
        <EcoSection
          icon={CrownIcon}
          title="Holvane Core"
          subtitle={`Cards appearing in 80%+ of ${deckCount} public decks`}
        >
          <FrequencyStrip view={view} cards={core} tone="staple" />
        </EcoSection>
      )}
      {tech.length > 0 && (
        <EcoSection
          icon={SparklesIcon}
          title="Popular Tech Choices"
          subtitle={`Cards appearing in 10–49% of ${deckCount} public decks`}
        >
          <FrequencyStrip view={view} cards={tech} tone="tech" />
        </EcoSection>
      )}
      <EcoSection
        icon={LinkIcon}
        title="Usually Played With"
        subtitle={`Most-included cards across ${deckCount} public decks`}
      >
        {usuallyPlayedWith.length === 0 ? (
          <EcoEmpty title="No co-played cards yet." />
        ) : (
          <FrequencyStrip view={view} cards={usuallyPlayedWith.slice(0, 24)} tone="default" />
        )}
      </EcoSection>
    </>
  )
}

function FrequencyStrip({
  view,
  cards,
  tone,
}: {
  view: CardEcosystemView
  cards: CardFrequency[]
  tone: TagTone
}) {
  return (
    <HScroll>
      {cards.map(({ code, name, image_url, appearance }) => (
        <li key={code} className={narrowSlotClass}>
          <CardTile
            game={view.game}
            code={code}
            name={name}
            imageUrl={image_url}
            isOnePiece={view.isOnePiece}
            tag={
              <Tag tone={tone} isOnPicture>
                {Math.round(appearance)}%
              </Tag>
            }
          />
        </li>
      ))}
    </HScroll>
  )
}
