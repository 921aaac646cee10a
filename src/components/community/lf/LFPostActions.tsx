/*
 * Gives the buttons under an LF post, depending on who is looking. Visitors can answer the post
 * and watch it, the owner gets a second row to change its status or delete it, and both can save
 * and share. Each change goes through a mutation, whose pending state marks the button as busy.
 * Changes by the owner end by refreshing the LF posts.
 */
import { useMutation, useQueryClient } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { BookmarkCheckIcon, BookmarkIcon, Share2Icon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { usePageSignal } from '@/lib/app/router/use-page-signal'
import { toast } from '@/lib/base/toast'
import { shareLfPost, useMessageLfPoster } from '@/lib/community/lf/lf-actions'
import { refreshLfPosts } from '@/lib/community/lf/lf-list-queries'
import type { LfPost } from '@/lib/community/lf/lf-post'
import { deleteLfPost, setLfStatus } from '@/lib/community/lf/lf-post-queries'
import { useIsLfSaved, useLfSaveToggle } from '@/lib/community/lf/lf-saves'
import { WatchLFButton } from './WatchLFButton'

const rowClass = 'flex flex-wrap gap-2 *:grow *:px-3 sm:*:grow-0 sm:*:px-5'

export function LFPostActions({ post }: { post: LfPost }) {
  // When signed out, the user id is undefined and matches no post, so the visitor's buttons show.
  const isOwner = useAuth().user?.id === post.user_id
  const answer = useMessageLfPoster(post)
  return (
    <>
      <div className={rowClass}>
        {!isOwner && (
          <Button variant="main" onClick={answer} className="max-sm:w-full">
            I Have This
          </Button>
        )}
        <SaveButton postId={post.id} />
        <Button onClick={() => shareLfPost(post.title, window.location.href)}>
          <Share2Icon aria-hidden />
          Share
        </Button>
        {!isOwner && <WatchLFButton lfPostId={post.id} />}
      </div>
      {isOwner && <OwnerRow post={post} />}
    </>
  )
}

/**
 * The hook returns a lookup function, which is called at once with this post's id. The button asks
 * for the opposite of the saved state: a saved post sends isOn false.
 */
function SaveButton({ postId }: { postId: string }) {
  const isSaved = useIsLfSaved()(postId)
  const toggle = useLfSaveToggle(postId)
  const passGate = useSignInGate()

  function press() {
    // The gate gives the user id only to a signed-in member. Without one, nothing is sent.
    const userId = passGate()
    if (userId) toggle.mutate({ userId, isOn: !isSaved })
  }

  return (
    <Button busy={toggle.isPending} onClick={press}>
      {isSaved ? <BookmarkCheckIcon aria-hidden className="text-gold" /> : <BookmarkIcon aria-hidden />}
      {isSaved ? 'Saved' : 'Save'}
    </Button>
  )
}

/**
 * The order here is the order of the buttons. The entry for the current status is left out, so an
 * open post offers Mark Found and Close, and a found one offers Close and Reopen.
 */
const STATUS_CHANGES = [
  { status: 'found', label: 'Mark Found' },
  { status: 'closed', label: 'Close' },
  { status: 'open', label: 'Reopen' },
]

function OwnerRow({ post }: { post: LfPost }) {
  const queryClient = useQueryClient()
  const navigate = useNavigate()
  const pageSignal = usePageSignal()
  const change = useMutation({
    mutationFn: (status: string) => setLfStatus(post.id, status),
    // Returning the promise keeps the mutation pending until the refresh has ended, so the button
    // stays busy until then.
    onSuccess: (_, status) => {
      toast.success(`Marked as ${status}`)
      return refreshLfPosts(queryClient)
    },
  })
  // What onMutate returns is passed to onSuccess as its third argument. So the signal there is the
  // one taken when the deletion began.
  const removal = useMutation({
    mutationFn: () => deleteLfPost(post.id),
    onMutate: pageSignal,
    // Leaves the page first and refreshes second, so the refresh doesn't begin while the deleted
    // post is still open. If the signal is aborted, the navigation is skipped but the refresh
    // still runs.
    onSuccess: async (_data, _variables, signal) => {
      toast.success('Deleted')
      if (!signal.aborted) await navigate({ to: '/lf' })
      await refreshLfPosts(queryClient)
    },
  })
  // All status buttons share one mutation, so its variables tell which was pressed, and just that
  // one looks busy. Declining the confirmation gives false, which stops the && before anything is
  // deleted.
  return (
    <div className={`${rowClass} border-line border-t pt-3`}>
      {STATUS_CHANGES.filter(({ status }) => status !== post.status).map(({ status, label }) => (
        <Button
          key={status}
          variant={status === 'found' ? 'main' : 'plain'}
          busy={change.isPending && change.variables === status}
          onClick={() => change.mutate(status)}
        >
          {label}
        </Button>
      ))}
      <Button
        className="text-bad"
        busy={removal.isPending}
        onClick={() => window.confirm('Delete this LF post?') && removal.mutate()}
      >
        Delete
      </Button>
    </div>
  )
}
