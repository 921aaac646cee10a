import { useIsMutating, useQuery } from '@tanstack/react-query'
import { Share2Icon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogTrigger } from '@/components/ui/dialog'
import { QueryError } from '@/components/ui/query-error'
import { ownShareQuery } from '@/lib/collector/portfolio/share/share-queries'
import { SHARE_SAVING } from '@/lib/collector/portfolio/share/use-share-actions'
import { ShareForm } from './ShareForm'

export function SharePortfolioButton({ userId }: { userId: string }) {
  // The dialog can't be reopened while it saves: the form would start from the old share, and the next save
  // would publish cards that were just removed.
  const isSaving = useIsMutating({ mutationKey: SHARE_SAVING }) > 0
  return (
    <Dialog>
      <DialogTrigger asChild>
        <Button variant="ghost" size="sm" busy={isSaving}>
          <Share2Icon aria-hidden />
          Share Portfolio
        </Button>
      </DialogTrigger>
      <DialogContent
        title="Share Portfolio"
        description="Create a public read-only link with selected cards and estimated references."
      >
        <SavedShare userId={userId} />
      </DialogContent>
    </Dialog>
  )
}

/** Mounted only while the dialog is open, so that it reads the saved share each time. */
function SavedShare({ userId }: { userId: string }) {
  const { data: share, isError, fetchStatus, refetch } = useQuery(ownShareQuery(userId))
  return (
    <>
      {isError && (
        <div className="px-4 pb-4 sm:px-5">
          <QueryError
            compact
            message="Couldn't load your share settings."
            onRetry={refetch}
            replacesRouteContent={false}
          />
        </div>
      )}
      {/* The form needs the saved share: starting from the defaults, it would publish hidden cards. */}
      {share !== undefined ? (
        <ShareForm
          key={userId}
          share={share}
          userId={userId}
          mayHaveChanged={isError || fetchStatus !== 'idle'}
        />
      ) : (
        !isError && (
          <DialogBody>
            <p role="status" className="py-8 text-center text-ink-soft">
              Loading share settings…
            </p>
          </DialogBody>
        )
      )}
    </>
  )
}
