import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { DialogBody, DialogFooter } from '@/components/ui/dialog'
import { Notice } from '@/components/ui/notice'
import { QueryError } from '@/components/ui/query-error'
import { type ShareDraft, selectItems, toShareDraft } from '@/lib/collector/portfolio/share/share-draft'
import { shareableItemsQuery, shareLink } from '@/lib/collector/portfolio/share/share-queries'
import type { ShareRecord } from '@/lib/collector/portfolio/share/share-record'
import { SHARE_HAS_CHANGED } from '@/lib/collector/portfolio/share/share-settings'
import { useShareActions } from '@/lib/collector/portfolio/share/use-share-actions'
import { CardsSection, GamesSection } from './ItemSections'
import { LinkSection } from './LinkSection'
import { BuyerViewSection, DetailsSection, ModeSection, PrivacySection } from './SettingSections'

type ShareFormProps = {
  share: ShareRecord | null
  userId: string
  /**
   * Whether the loaded share may be outdated, for example after a lost response. Its link may be invalid
   * then.
   */
  mayHaveChanged: boolean
}

export function ShareForm({ share, userId, mayHaveChanged }: ShareFormProps) {
  const items = useQuery(shareableItemsQuery(userId))
  const [edited, setEdited] = useState<Partial<ShareDraft>>({})
  const actions = useShareActions(share)

  const draft = { ...toShareDraft(share), ...edited }
  const selection = selectItems(draft, items.data ?? [])
  const form = { draft, onChange: (change: Partial<ShareDraft>) => setEdited({ ...edited, ...change }) }

  function save() {
    // Keeps what was edited while saving.
    const forget = () => setEdited((current) => (current === edited ? {} : current))
    actions.save(
      { draft, selection },
      {
        onSuccess: forget,
        // Keeps what was typed, but not the selection: the next save would publish cards that were hidden on
        // another device.
        onError: ({ message }) =>
          message === SHARE_HAS_CHANGED && setEdited(({ games, excludedIds, settings, ...typed }) => typed),
      },
    )
  }

  return (
    <>
      <DialogBody className="gap-0">
        <ModeSection {...form} isNew={!share} />
        {share && <LinkSection share={share} actions={actions} mayHaveChanged={mayHaveChanged} />}
        {items.isLoadingError ? (
          <QueryError
            compact
            message="Couldn't load your cards."
            onRetry={items.refetch}
            replacesRouteContent={false}
          />
        ) : (
          <>
            <GamesSection {...form} selection={selection} isLoading={items.isPending} />
            <CardsSection {...form} selection={selection} isLoading={items.isPending} />
          </>
        )}
        <BuyerViewSection {...form} />
        <DetailsSection {...form} />
        <PrivacySection {...form} />
      </DialogBody>
      <div role="status" className="px-4 sm:px-5">
        {Object.keys(edited).length > 0 && (
          <Notice tone="warn">Unsaved changes — update share settings to apply to public link.</Notice>
        )}
      </div>
      <DialogFooter>
        {share && (
          <Button asChild className="flex-none!">
            <a href={shareLink(share.shareToken)} target="_blank" rel="noopener noreferrer">
              Open
            </a>
          </Button>
        )}
        <Button variant="main" busy={actions.isBusy} disabled={selection.visible.length === 0} onClick={save}>
          {share ? 'Update share settings' : 'Create share link'}
        </Button>
      </DialogFooter>
    </>
  )
}
