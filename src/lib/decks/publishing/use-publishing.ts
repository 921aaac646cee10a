/*
 * Holds the state of the publish dialog and runs the requests behind it. The form shows the deck's
 * name and the public copy's values, overlaid with what has been typed, and publishing sends the
 * same mix. The deck also records its publisher, which is set before the request and put back if
 * publishing is known to have failed. Successful requests update the cached copy and mark the
 * lists of saved decks as stale.
 */
import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { isOutcomeUnknown, sendWithRetries } from '@/lib/backend/send-with-retries'
import { toast } from '@/lib/base/toast'
import { publishDeck } from '@/lib/saved-decks.functions'
import { checkPublishable } from '../builder/deck-validation'
import type { DeckBuilder } from '../builder/use-deck-builder'
import { fillFields, type PublishFields, toPublishRequest } from './publish-request'
import {
  markSavedDecksStale,
  NEEDS_ACCOUNT,
  publicCopyQuery,
  publishingKey,
  withdrawPublicCopy,
} from './publishing-queries'

/** Publishes and unpublishes the working deck. */
export function usePublishing({ deck, stats, validation, store, keepPublisher }: DeckBuilder) {
  const { user } = useAuth()
  const queryClient = useQueryClient()
  const [isOpen, setOpen] = useState(false)
  /** The values typed into the form, and the id of the deck that they belong to. */
  const [lastTyped, setLastTyped] = useState<{ deckId?: string; fields: Partial<PublishFields> }>({
    fields: {},
  })
  // Text typed for one deck must not appear in the form of the next, so it is ignored as soon as
  // the ids differ.
  const typed = lastTyped.deckId === deck.id ? lastTyped.fields : {}
  const setTyped = (fields: Partial<PublishFields>) => setLastTyped({ deckId: deck.id, fields })
  const check = checkPublishable(deck, stats, validation)

  const copyQuery = publicCopyQuery(user?.id, deck.id)
  // The data is undefined until the copy has been read, and null if there is none. Signed out, no
  // read starts.
  const { data: copy } = useQuery({ ...copyQuery, enabled: user !== null })

  const publishing = useMutation({
    // Each deck has its own key, because another deck may be opened during the request.
    mutationKey: publishingKey(deck.id),
    // The returned value reaches onError as its third argument, which restores the publisher from
    // before the request.
    onMutate() {
      if (user) keepPublisher(deck.id, user.id)
      return deck.publishedBy ?? null
    },
    async mutationFn() {
      if (!user) throw new Error(NEEDS_ACCOUNT)
      // Returns the cached copy, null included, and waits for a read only if there has been none.
      // Its id decides whether the server updates a row or inserts one.
      const earlier = await queryClient.ensureQueryData(copyQuery)
      const data = toPublishRequest(deck, earlier, typed)
      const published = await sendWithRetries(() => publishDeck({ data }))
      // The next publish finds this row in the cache and sends its id, so it updates the same
      // copy.
      queryClient.setQueryData(copyQuery.queryKey, published)
      return earlier ? 'Published version updated.' : 'Deck published to community.'
    },
    onSuccess(notice) {
      markSavedDecksStale(queryClient)
      toast.success(notice)
    },
    onError(error, _, publisherBefore) {
      toast.error(error.message)
      // If there was no response, the deck may have been published anyway.
      if (user && !isOutcomeUnknown(error)) keepPublisher(deck.id, publisherBefore ?? null)
    },
  })

  // The id is passed in, so that onSuccess clears the publisher of the deck that was unpublished,
  // even if another one is open by then.
  const unpublishing = useMutation({
    async mutationFn(deckId: string) {
      if (!user) throw new Error(NEEDS_ACCOUNT)
      await withdrawPublicCopy(queryClient, user.id, deckId)
    },
    onSuccess(_, deckId) {
      keepPublisher(deckId, null)
      toast.success('Deck unpublished.')
    },
  })

  // Until the copy has been read, the publisher recorded on the deck decides whether it counts as
  // published.
  return {
    isPublished: copy === undefined ? Boolean(deck.publishedBy) : copy !== null,
    isOpen,
    fields: fillFields(deck, copy, typed),
    changeFields: (changes: Partial<PublishFields>) => setTyped({ ...typed, ...changes }),
    check,
    isPublishing: publishing.isPending,
    isUnpublishing: unpublishing.isPending,
    openDialog() {
      store(deck)
      // Drops the name, format and tags typed earlier, so these start again from the deck and its
      // copy. Typed notes and the anonymous choice are kept.
      const { name, format, tags, ...kept } = typed
      setTyped(kept)
      void queryClient.invalidateQueries({ queryKey: copyQuery.queryKey })
      setOpen(true)
    },
    closeDialog: () => setOpen(false),
    publish() {
      if (!check.legal) {
        toast.error('Deck is not publishable. Fix legality issues first.')
        return
      }
      // These callbacks are skipped if another deck was opened in the meantime, because the dialog then
      // belongs to that deck.
      publishing.mutate(undefined, {
        onSuccess() {
          setOpen(false)
          setTyped({})
        },
      })
    },
    unpublish: () => unpublishing.mutate(deck.id),
  }
}

export type Publishing = ReturnType<typeof usePublishing>
