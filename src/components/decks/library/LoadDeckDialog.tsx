/*
 * Shows saved decks from three queries under separate tabs, next to a tab for pasting a decklist.
 * The queries wait until the dialog is open, and their rows are converted to loadable decks before
 * they reach `DeckList`. The load handlers from the caller go unchanged to both `DeckList` and
 * `PasteDeck`, which also receive the same closing callback. Cloning stays in this component, so
 * the three lists share one mutation and one sign-in check.
 */
import { useQuery } from '@tanstack/react-query'
import { FileTextIcon, GlobeIcon, StarIcon, UserIcon } from 'lucide-react'
import { useEffect, useState } from 'react'
import { Dialog, DialogBody, DialogContent } from '@/components/ui/dialog'
import { QueryError } from '@/components/ui/query-error'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { toast } from '@/lib/base/toast'
import { type LoadableDeck, rowToDeck, STARTER_LIBRARY } from '@/lib/decks/library/library-deck'
import { ownDecksQuery, shownDecksQuery } from '@/lib/decks/library/library-queries'
import { useCloneDeck } from '@/lib/decks/library/use-clone-deck'
import { DeckList, type DeckLoaders } from './DeckList'
import { PasteDeck } from './PasteDeck'

/**
 * The caller owns `open`; this component only asks for a change through `onOpenChange`.
 */
type LoadDeckDialogProps = DeckLoaders & { open: boolean; onOpenChange: (open: boolean) => void }

/**
 * Lets the user choose a deck, passes it to the matching handler, and closes. It doesn't load the deck
 * itself.
 */
export function LoadDeckDialog({ open, onOpenChange, ...loaders }: LoadDeckDialogProps) {
  const { user } = useAuth()
  const lists = useDeckLists(open, user?.id)
  const onClone = useClone(user !== null)
  // Stored here, outside the dialog's content, so that it survives closing the dialog.
  const [pasted, setPasted] = useState({ name: '', text: '' })
  const onClose = () => onOpenChange(false)

  // `as const` keeps each `source` a literal type, so that it can index `lists` and be passed to
  // `rowToDeck`. The import tab isn't in this table because it has no query behind it.
  const tabs = [
    { source: 'mine', emptyHint: user ? 'No saved decks yet.' : 'Sign in to save decks.', after: [] },
    { source: 'public', emptyHint: 'No public decks yet.', after: [] },
    { source: 'featured', emptyHint: '', after: STARTER_LIBRARY },
  ] as const

  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogContent
        title="Load Deck"
        description="Choose a deck from your library, public decks, featured/starter decks, or paste a decklist."
        className="h-[92dvh] sm:h-160 sm:w-[min(42rem,calc(100vw-3rem))]"
      >
        <Tabs defaultValue="featured" className="contents">
          <TabList
            aria-label="Deck sources"
            className="mx-4 shrink-0 max-sm:grid max-sm:grid-cols-[auto_auto] sm:mx-5"
          >
            <Tab value="mine">
              <UserIcon aria-hidden /> My Decks
            </Tab>
            <Tab value="public">
              <GlobeIcon aria-hidden /> Public Decks
            </Tab>
            <Tab value="featured">
              <StarIcon aria-hidden /> Featured Decks
            </Tab>
            <Tab value="import">
              <FileTextIcon aria-hidden /> Import
            </Tab>
          </TabList>
          <DialogBody>
            {tabs.map(({ source, emptyHint, after }) => {
              // `rows` falls back to an empty array while there is no data, so the built-in decks
              // can be listed during loading and after a failed request.
              const { data: rows = [], isLoading, error, refetch } = lists[source]
              // Built-in decks follow the fetched ones. If the featured query fails without data,
              // the starter decks are still listed below the error; on the other two tabs `decks`
              // is then empty and only the error appears, not the hint.
              const decks = [...rows.map((row) => rowToDeck(row, source)), ...after]
              return (
                <TabPanel key={source} value={source} className="space-y-3 pt-2">
                  {error && (
                    <QueryError
                      compact
                      detail={error.message}
                      onRetry={refetch}
                      replacesRouteContent={false}
                    />
                  )}
                  {(!error || decks.length > 0) && (
                    <DeckList
                      decks={decks}
                      loading={isLoading}
                      emptyHint={emptyHint}
                      onClone={onClone}
                      onClose={onClose}
                      {...loaders}
                    />
                  )}
                </TabPanel>
              )
            })}
            <TabPanel value="import" className="pt-2">
              <PasteDeck pasted={pasted} onChange={setPasted} onClose={onClose} {...loaders} />
            </TabPanel>
          </DialogBody>
        </Tabs>
      </DialogContent>
    </Dialog>
  )
}

/**
 * Runs all three queries on every render, as hooks must be, and uses `enabled` to hold back
 * requests. While signed out, `mine` stays disabled even when the dialog is open; a disabled query
 * without data isn't loading, so its tab shows the hint instead of a loading state.
 */
function useDeckLists(open: boolean, userId: string | undefined) {
  const lists = {
    mine: useQuery({ ...ownDecksQuery('saved-decks', userId), enabled: open && userId !== undefined }),
    public: useQuery({ ...shownDecksQuery('saved-decks', 'public'), enabled: open }),
    featured: useQuery({ ...shownDecksQuery('saved-decks', 'featured'), enabled: open }),
  }
  // Serialised so that the effect below compares the counts by value. A new object on each render
  // would count as a change and log every time. Error messages that are undefined drop out of the
  // string.
  const counts = JSON.stringify({
    mine: lists.mine.data?.length ?? 0,
    public: lists.public.data?.length ?? 0,
    featured: lists.featured.data?.length ?? 0,
    starter: STARTER_LIBRARY.length,
    publicError: lists.public.error?.message,
    featuredError: lists.featured.error?.message,
  })
  useEffect(() => {
    if (open) console.log('[LoadDeckDialog] counts', counts)
  }, [open, counts])
  return lists
}

/**
 * Returns a click handler that sends a clone request only for a signed-in user. A second click on
 * the deck whose request is still pending does nothing, while a click on another deck goes
 * through: with deck A pending, A is ignored and B is sent.
 */
function useClone(isSignedIn: boolean) {
  const clone = useCloneDeck(({ deck_name }) => `Cloned “${deck_name}” to My Decks`)
  return ({ id, deck_name }: LoadableDeck) => {
    const isCloning = clone.isPending && clone.variables.id === id
    if (!isSignedIn) toast.error('Sign in to clone decks')
    else if (!isCloning) clone.mutate({ id, deck_name })
  }
}
