/*
 * Puts a button into a conversation that opens the address picker and sends the chosen card to the
 * thread. The dialog only picks, while this component owns the open state and the request.
 */
import { MapPinIcon } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from '@/components/ui/icon-button'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { toast } from '@/lib/base/toast'
import type { AddressCard } from '@/lib/deals/addresses/address-card'
import { sendAddressCard, type Thread } from '@/lib/deals/messages/send-message'
import { useRefreshThread } from '@/lib/deals/messages/use-thread'
import { SendAddressCardDialog } from './SendAddressCardDialog'

export function SendAddressCardButton({ thread }: { thread: Thread }) {
  const [isOpen, setIsOpen] = useState(false)
  const refresh = useRefreshThread(thread)
  const send = useSaveRow({
    mutationFn: (card: AddressCard, row) => sendAddressCard(row, thread, card),
    // Closes the dialog before the refresh, so the user doesn't wait for the thread to reload. The
    // returned promise lets the save take the refresh into account.
    onSuccess: () => {
      setIsOpen(false)
      return refresh()
    },
    // The dialog stays open after a failure, with the picked address still selected for another
    // try.
    onError: (error) => toast.error(error.message || 'Failed to send address'),
  })
  return (
    <>
      <IconButton label="Send address card" onClick={() => setIsOpen(true)}>
        <MapPinIcon />
      </IconButton>
      <SendAddressCardDialog
        userId={thread.userId}
        open={isOpen}
        onOpenChange={setIsOpen}
        isSending={send.isPending}
        onConfirm={send.mutate}
      />
    </>
  )
}
