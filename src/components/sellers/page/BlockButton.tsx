/*
 * Lets the viewer block or unblock a seller. The current state comes from the block query, and a
 * successful change is written back into the same cache entry. `Storefront` reads that entry too,
 * so its listings disappear or return without a refetch.
 */
import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { BanIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { toast } from '@/lib/base/toast'
import { blockQuery, setBlocked } from '@/lib/sellers/page/follow-queries'
import { useSellerViewer } from '@/lib/sellers/page/use-seller-viewer'

/** Blocks and unblocks a seller. Only shown to members, on somebody else's page. */
export function BlockButton({ sellerId }: { sellerId: string }) {
  const { peerId } = useSellerViewer(sellerId)
  const queryClient = useQueryClient()
  const query = blockQuery(peerId, sellerId)
  const { data: isBlocked = false, isLoading } = useQuery(query)
  const change = useMutation({
    // `peerId` can be asserted here because the button that starts the mutation isn't rendered
    // without it.
    mutationFn: ({ isOn }: { isOn: boolean }) => setBlocked(peerId!, sellerId, isOn),
    onSuccess: (_, { isOn }) => {
      // Written after the server call succeeds, so a failed change leaves the label as it was.
      queryClient.setQueryData(query.queryKey, isOn)
      toast.success(isOn ? 'User blocked' : 'User unblocked')
    },
  })
  // Stays below the hooks, since React needs the same hooks to run on each render.
  if (!peerId) return null

  function toggle() {
    const isOn = !isBlocked
    // Only blocking asks for confirmation; unblocking skips the dialog.
    if (!isOn || window.confirm("Block this user? You won't see their listings anymore."))
      change.mutate({ isOn })
  }
  return (
    <div className="grid gap-1.5">
      <Button
        variant="quiet"
        size="sm"
        className="inset-ring inset-ring-line"
        disabled={isLoading}
        busy={change.isPending}
        onClick={toggle}
      >
        <BanIcon aria-hidden />
        {isBlocked ? 'Unblock user' : 'Block user'}
      </Button>
      {isBlocked && (
        <p className="text-center text-ink-soft text-sm">
          You've blocked this user. Their listings are hidden.
        </p>
      )}
    </div>
  )
}
