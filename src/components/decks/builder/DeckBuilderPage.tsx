/*
 * Lays out the whole deck builder: a row of game chips, three tabs (builder, saved decks, public
 * decks) and the dialogs that can interrupt them. A single builder object from useDeckBuilder is
 * handed down to the panels, which read the deck from it and send changes back through it.
 * Publishing is built on top of that same object, so it concerns the deck being edited.
 */
import { ToolHeader } from '@/components/collector/tools/ToolHeader'
import { ChipRow } from '@/components/ui/chip-row'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'
import { toast } from '@/lib/base/toast'
import { type BuilderView, useDeckBuilder } from '@/lib/decks/builder/use-deck-builder'
import { usePublishing } from '@/lib/decks/publishing/use-publishing'
import { GameChip } from '../GameChip'
import { PublicDecksBrowser } from '../publishing/PublicDecksBrowser'
import { PublishBar } from '../publishing/PublishBar'
import { PublishDeckDialog } from '../publishing/PublishDeckDialog'
import { BrowseCards } from './BrowseCards'
import { BuilderBar } from './BuilderBar'
import { BuilderStats } from './BuilderStats'
import { DeckChecks } from './DeckChecks'
import { DeckEntries } from './DeckEntries'
import { DeckPanel } from './DeckPanel'
import { DeckQuestions } from './DeckQuestions'
import { ImportDialog } from './ImportDialog'
import { MyDecksView } from './MyDecksView'

/**
 * Exactly one game is active. The others are listed so that a click can announce them, and each
 * label doubles as the React key, so labels must stay distinct.
 */
const TCG_TABS = [
  { label: 'One Piece', isActive: true },
  { label: 'Pokémon', isActive: false },
  { label: 'MTG', isActive: false },
  { label: 'Lorcana', isActive: false },
]

/**
 * The tab is controlled by builder.view, so code holding the builder can switch tabs through
 * setView. The cast there is sound only while the Tab values below match the members of
 * BuilderView. The questions, import and publish dialogs sit outside the tab panels, so they don't
 * depend on which tab is showing.
 */
export function DeckBuilderPage() {
  const builder = useDeckBuilder()
  // Takes the builder as its argument, so it has to come after the call above. Calling
  // useDeckBuilder a second time for it would not hand it this same object.
  const publishing = usePublishing(builder)
  return (
    <>
      <ToolHeader title="Deck Builder" badge="New">
        Build, validate, and save One Piece decks. Sync to Hand Simulator and Playtest Board.
      </ToolHeader>
      <GameTabs />
      <Tabs
        value={builder.view}
        onValueChange={(view) => builder.setView(view as BuilderView)}
        className="mt-1"
      >
        <TabList className="max-[22rem]:*:px-2">
          <Tab value="builder">Builder</Tab>
          <Tab value="library">My Decks ({builder.savedDecks.length})</Tab>
          <Tab value="public">Public Decks</Tab>
        </TabList>
        <TabPanel value="builder">
          <DeckPanel builder={builder}>
            <PublishBar publishing={publishing} />
          </DeckPanel>
          <DeckChecks builder={builder} />
          <BuilderStats stats={builder.stats} />
          <DeckEntries builder={builder} />
          {/* The key remounts the panel for each deck, which determines whether the panel starts open. */}
          <BrowseCards key={builder.deck.id} builder={builder} />
          <BuilderBar builder={builder} />
        </TabPanel>
        <TabPanel value="library">
          <MyDecksView builder={builder} />
        </TabPanel>
        <TabPanel value="public">
          <PublicDecksBrowser onCloned={builder.refreshSavedDecks} />
        </TabPanel>
      </Tabs>
      <DeckQuestions builder={builder} />
      <ImportDialog listImport={builder.listImport} />
      <PublishDeckDialog publishing={publishing} />
    </>
  )
}

/**
 * Chosen and active are the same flag here, since no other game can be selected. The click handler
 * relies on short-circuiting: for the active chip isActive is true and nothing happens, for the
 * others the toast appears.
 */
function GameTabs() {
  return (
    <ChipRow aria-label="TCG">
      {TCG_TABS.map(({ label, isActive }) => (
        <GameChip
          key={label}
          label={label}
          isActive={isActive}
          isChosen={isActive}
          onClick={() => isActive || toast.message('Deck Builder support for this TCG is coming soon.')}
        />
      ))}
    </ChipRow>
  )
}
