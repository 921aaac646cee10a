/*
 * Brings the deck lists and the two deck tools together under one set of tabs. The three list
 * queries belong to the panel and are passed whole to the tables, so loading and errors are left
 * to the table to show.
 */
import { useQuery } from '@tanstack/react-query'
import { GlobeIcon, ShieldIcon, StarIcon, UploadIcon, UserIcon } from 'lucide-react'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { ownDecksQuery } from '@/lib/decks/library/library-queries'
import { shownDecksQuery } from '@/lib/staff/card-upkeep/deck-library-queries'
import { InnerTabs } from '../parts'
import { DeckImportTab } from './DeckImportTab'
import { DeckIntegrityCheckTab } from './DeckIntegrityCheckTab'
import { DeckTable } from './DeckTable'

export function DeckLibraryPanel() {
  const { user } = useAuth()
  // Waits for a signed-in user, since there is no id to ask for without one.
  const own = useQuery({ ...ownDecksQuery('saved-decks', user?.id), enabled: user !== null })
  const published = useQuery(shownDecksQuery('public'))
  const featured = useQuery(shownDecksQuery('featured'))
  // The icon is renamed to start with a capital because JSX treats a lowercase tag as an HTML
  // element. The icon and text are folded into one label, and the other properties pass through
  // unchanged.
  const tabs = [
    { value: 'mine', icon: UserIcon, text: 'Mine', content: <DeckTable decks={own} /> },
    { value: 'public', icon: GlobeIcon, text: 'Public', content: <DeckTable decks={published} /> },
    { value: 'featured', icon: StarIcon, text: 'Featured', content: <DeckTable decks={featured} /> },
    { value: 'import', icon: UploadIcon, text: 'Import', content: <DeckImportTab /> },
    { value: 'integrity', icon: ShieldIcon, text: 'Integrity', content: <DeckIntegrityCheckTab /> },
  ].map(({ icon: Icon, text, ...tab }) => ({
    ...tab,
    label: (
      <>
        <Icon aria-hidden /> {text}
      </>
    ),
  }))
  // The first tab is named by its value, so it has to match one of the values above.
  return (
    <ConsoleCard title="Deck Library">
      <InnerTabs label="Decks" tabs={tabs} first="featured" />
    </ConsoleCard>
  )
}
