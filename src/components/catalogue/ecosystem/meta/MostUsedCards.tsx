/*
 * Shows the snapshot's top cards with a row of chips that filters them by role. The chosen role
 * lives in MostUsedCards, outside QueryResult, so it stays selected whatever state the query is
 * in. Once there is data, CardsInRole filters it in the browser, so a change of role needs no new
 * request.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { FlameIcon } from 'lucide-react'
import { useState } from 'react'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { HScroll } from '@/components/ui/h-scroll'
import { pluralize } from '@/lib/base/pluralize'
import type { CardRole } from '@/lib/catalogue/ecosystem/eco-card'
import type { EcoMetaSnapshot, TopCard } from '@/lib/catalogue/ecosystem/meta-snapshot'
import { CardTile, narrowSlotClass } from '../CardTile'
import { EcoEmpty, EcoSection } from '../EcoSection'
import { QueryResult } from '../QueryResult'

type RoleFilter = CardRole | 'all'

const ROLE_TABS: { id: RoleFilter; label: string }[] = [
  { id: 'all', label: 'All' },
  { id: 'searcher', label: 'Searchers' },
  { id: 'removal', label: 'Removal' },
  { id: 'counter2k', label: '2k Counters' },
  { id: 'finisher', label: 'Finishers' },
  { id: 'blocker', label: 'Blockers' },
]

export function MostUsedCards({ snapshot }: { snapshot: UseQueryResult<EcoMetaSnapshot> }) {
  // The role is also the key of CardsInRole, so each change mounts a new list, which starts at its
  // left edge instead of keeping the old scroll position.
  const [role, setRole] = useState<RoleFilter>('all')
  return (
    <EcoSection icon={FlameIcon} title="Most Used Cards" subtitle="Frequency across public Holvane decks">
      <ChipRow aria-label="Card role" className="-mt-1.5 mb-2">
        {ROLE_TABS.map(({ id, label }) => (
          <Chip key={id} selected={id === role} onClick={() => setRole(id)}>
            {label}
          </Chip>
        ))}
      </ChipRow>
      <QueryResult query={snapshot} placeholder="h-59 sm:h-64">
        {({ topCards }) => <CardsInRole key={role} topCards={topCards} role={role} />}
      </QueryResult>
    </EcoSection>
  )
}

function CardsInRole({ topCards, role }: { topCards: TopCard[]; role: RoleFilter }) {
  // The filter must run before the cut. A blocker in 30th place can then still appear under
  // Blockers, while cutting first would search only the top 12.
  const cards = topCards.filter(({ roles }) => role === 'all' || roles.includes(role)).slice(0, 12)
  if (cards.length === 0) {
    // An empty list under "all" means that there are no top cards yet; under a role it means only
    // that none has that role.
    const title =
      role === 'all' ? 'Still gathering Holvane benchmark signals.' : 'No cards match this filter yet.'
    return <EcoEmpty title={title} />
  }
  return (
    <HScroll>
      {cards.map(({ code, name, image_url, deckCount }) => (
        <li key={code} className={narrowSlotClass}>
          <CardTile
            game="one-piece"
            code={code}
            name={name}
            imageUrl={image_url}
            meta={pluralize(deckCount, 'Deck')}
          />
        </li>
      ))}
    </HScroll>
  )
}
