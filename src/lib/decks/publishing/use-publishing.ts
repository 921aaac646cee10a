import { useMutation, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { toast } from '@/lib/base/toast'
import { publishDeck, unpublishDeck } from '@/lib/saved-decks.functions'
import { checkPublishable } from '../builder/deck-validation'
import type { DeckBuilder } from '../builder/use-deck-builder'
import { type PublishFields, toPublishRequest } from './publish-request'
import { markSavedDecksStale, publishRefusal } from './publishing-queries'

const DEFAULTS = { format: 'OP', tags: '' }

/** Publishing the working deck and taking it back. The notes and the anonymous choice last as long as the page. */
export function usePublishing({ deck, stats, validation, store, setPublishLink }: DeckBuilder) {
  const queryClient = useQueryClient()
  const [isOpen, setOpen] = useState(false)
  const [fields, setFields] = useState<PublishFields>({
    ...DEFAULTS,
    name: '',
    notes: '',
    isAnonymous: false,
  })
  const check = checkPublishable(deck, stats, validation)
  const changeFields = (changes: Partial<PublishFields>) => setFields({ ...fields, ...changes })

  const publishing = useMutation({
    mutationFn: (data: ReturnType<typeof toPublishRequest>) => publishDeck({ data }),
    onSuccess(snapshot, request) {
      toast.success(
        request.existing_snapshot_id ? 'Published version updated.' : 'Deck published to community.',
      )
      markSavedDecksStale(queryClient)
      setPublishLink(request.source_deck_id, snapshot.id)
      setOpen(false)
    },
    onError: showRefusal,
  })

  const unpublishing = useMutation({
    mutationFn: ({ id }: { id: string; deckId: string }) => unpublishDeck({ data: { id } }),
    onSuccess(_, { deckId }) {
      setPublishLink(deckId, null)
      markSavedDecksStale(queryClient)
      toast.success('Deck unpublished.')
    },
    onError: showRefusal,
  })

  return {
    isPublished: Boolean(deck.publishedSnapshotId),
    isOpen,
    fields,
    changeFields,
    check,
    isPublishing: publishing.isPending,
    isUnpublishing: unpublishing.isPending,
    openDialog() {
      store(deck)
      changeFields({ ...DEFAULTS, name: deck.name })
      setOpen(true)
    },
    closeDialog: () => setOpen(false),
    publish() {
      if (check.legal) publishing.mutate(toPublishRequest(deck, fields))
      else toast.error('Deck is not publishable. Fix legality issues first.')
    },
    unpublish() {
      if (deck.publishedSnapshotId) unpublishing.mutate({ id: deck.publishedSnapshotId, deckId: deck.id })
    },
  }
}

export type Publishing = ReturnType<typeof usePublishing>

const showRefusal = (error: unknown) => toast.error(publishRefusal(error))
