import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { toast } from '@/lib/base/toast'
import { publishDeck, unpublishDeck } from '@/lib/saved-decks.functions'
import { checkPublishable } from '../builder/deck-validation'
import type { DeckBuilder } from '../builder/use-deck-builder'
import { getDeck } from '../store/holvane-decks'
import { NOT_PUBLISHED } from '../working-deck'
import { type PublishFields, toPublishRequest } from './publish-request'
import { markSavedDecksStale, publicCopyQuery, publishRefusal } from './publishing-queries'

const DEFAULTS = { format: 'OP', tags: '' }

/** Publishing the working deck and taking it back. Notes that were typed last as long as the page. */
export function usePublishing({ deck, stats, validation, store, keepPublishing }: DeckBuilder) {
  const { user } = useAuth()
  const queryClient = useQueryClient()
  const [isOpen, setOpen] = useState(false)
  const [fields, setFields] = useState<PublishFields>({
    ...DEFAULTS,
    name: '',
    notes: '',
    isAnonymous: false,
  })
  /** The published version that the notes were typed for. */
  const [notedVersion, setNotedVersion] = useState('')
  const check = checkPublishable(deck, stats, validation)
  const changeFields = (changes: Partial<PublishFields>) => setFields({ ...fields, ...changes })

  const publishing = useMutation({
    mutationFn: (data: ReturnType<typeof toPublishRequest>) => publishDeck({ data }),
    onMutate: ({ source_deck_id }) => ({ wasStored: getDeck(source_deck_id) !== null }),
    async onSuccess({ id }, { source_deck_id, existing_snapshot_id }, { wasStored }) {
      setOpen(false)
      const wasDeletedMeanwhile = wasStored && !getDeck(source_deck_id)
      if (wasDeletedMeanwhile) await unpublishDeck({ data: { id, source_deck_id } })
      else {
        keepPublishing(source_deck_id, { publishedSnapshotId: id, publishedAt: Date.now() })
        toast.success(existing_snapshot_id ? 'Published version updated.' : 'Deck published to community.')
      }
      markSavedDecksStale(queryClient)
    },
    async onError(error, { source_deck_id, existing_snapshot_id }) {
      showRefusal(error)
      if (!user || existing_snapshot_id) return
      // What was refused is not public, and can be deleted without a connection.
      const copy = await queryClient
        .fetchQuery(publicCopyQuery(user.id, source_deck_id))
        .catch(() => 'unknown')
      if (!copy) keepPublishing(source_deck_id, { publishDetails: null })
    },
  })

  const unpublishing = useMutation({
    mutationFn: ({ id, deckId }: { id: string; deckId: string }) =>
      unpublishDeck({ data: { id, source_deck_id: deckId } }),
    onSuccess(_, { deckId }) {
      keepPublishing(deckId, NOT_PUBLISHED)
      markSavedDecksStale(queryClient)
      toast.success('Deck unpublished.')
    },
    onError: showRefusal,
  })

  const mayBePublic = Boolean(deck.publishDetails) && !deck.publishedSnapshotId && !publishing.isPending
  const { data: foundId } = useQuery({
    ...publicCopyQuery(user?.id, deck.id),
    enabled: user !== null && mayBePublic,
  })
  const snapshotId = deck.publishedSnapshotId ?? (mayBePublic ? foundId : null)

  return {
    isPublished: Boolean(snapshotId),
    isOpen,
    fields,
    changeFields,
    check,
    isPublishing: publishing.isPending,
    isUnpublishing: unpublishing.isPending,
    openDialog() {
      store(deck)
      const { notes, isAnonymous } = fields
      const version = `${deck.id} ${deck.publishedAt}`
      const typed = version === notedVersion && { notes, isAnonymous }
      changeFields({ ...DEFAULTS, ...deck.publishDetails, ...typed, name: deck.name })
      setNotedVersion(version)
      setOpen(true)
    },
    closeDialog: () => setOpen(false),
    publish() {
      if (!check.legal) {
        toast.error('Deck is not publishable. Fix legality issues first.')
        return
      }
      const { name: _, ...publishDetails } = fields
      if (user) keepPublishing(deck.id, { publishDetails })
      publishing.mutate(toPublishRequest({ ...deck, publishedSnapshotId: snapshotId }, fields))
    },
    unpublish() {
      if (snapshotId) unpublishing.mutate({ id: snapshotId, deckId: deck.id })
    },
  }
}

export type Publishing = ReturnType<typeof usePublishing>

const showRefusal = (error: unknown) => toast.error(publishRefusal(error))
