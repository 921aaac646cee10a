/*
 * Provides the share form with its actions: save, enable or disable, regenerate and copy. Each
 * change to the share runs as a mutation that refetches the related queries before it reports
 * success, and any pending one makes the whole form busy.
 */
import { useMutation, useQueryClient } from '@tanstack/react-query'
import { copyText } from '@/lib/base/copy-text'
import { toast } from '@/lib/base/toast'
import { createOrUpdateShare, regenerateShareToken, setShareActive } from '@/lib/portfolio-share.functions'
import { type Selection, type ShareDraft, toShareInput } from './share-draft'
import { shareLink } from './share-queries'
import type { ShareRecord } from './share-record'

/**
 * A fixed key lets other components find out whether a save is running.
 */
export const SHARE_SAVING = ['save-portfolio-share']

export type ShareActions = ReturnType<typeof useShareActions>

export function useShareActions(share: ShareRecord | null) {
  const queryClient = useQueryClient()

  /** Stays pending until the share is refetched: "Copy" must not offer a link that no longer works. */
  async function finish(message: string) {
    // Query keys match by their first part, so this covers every user id and token.
    const names = ['portfolio-share', 'portfolio-share-items', 'public-share']
    await Promise.all(names.map((name) => queryClient.invalidateQueries({ queryKey: [name] })))
    toast.success(message)
  }
  // The fallback appears only if the error has no message.
  const report = (fallback: string) => (error: Error) => toast.error(error.message || fallback)

  const saving = useMutation({
    mutationKey: SHARE_SAVING,
    // An invalid asking price throws inside the mutation, so it ends in the error toast and
    // nothing is sent.
    mutationFn: async ({ draft, selection }: { draft: ShareDraft; selection: Selection }) =>
      createOrUpdateShare({ data: { ...toShareInput(draft, selection), updatedAt: share?.updatedAt } }),
    onSuccess: ({ shareToken }) => {
      // Only a new link is copied. The copy isn't awaited, so it can't delay the refetch.
      if (!share) void copyQuietly(shareLink(shareToken))
      // Returning the promise is what keeps the mutation pending until the refetch is done.
      return finish(share ? 'Share settings updated' : 'Share link created')
    },
    onError: report('Could not save share settings'),
  })
  const switching = useMutation({
    mutationFn: (isActive: boolean) => setShareActive({ data: { isActive } }),
    onSuccess: (_, isActive) => finish(isActive ? 'Link enabled' : 'Link disabled'),
    onError: report('Failed'),
  })
  const regenerating = useMutation({
    mutationFn: () => regenerateShareToken(),
    onSuccess: () => finish('New link generated'),
    onError: report('Failed'),
  })

  return {
    save: saving.mutate,
    setActive: switching.mutate,
    regenerate() {
      if (window.confirm('Regenerate link? The old URL will stop working.')) regenerating.mutate()
    },
    copy: (token: string) => copyText(shareLink(token), { copied: 'Link copied', refused: 'Could not copy' }),
    isBusy: saving.isPending || switching.isPending || regenerating.isPending,
  }
}

/** Copies the link without a toast, even if that fails: the form shows the link with its own copy button. */
async function copyQuietly(link: string) {
  // Where the browser offers no clipboard, the optional call skips the whole chain, including the
  // catch.
  await navigator.clipboard?.writeText(link).catch(() => undefined)
}
