import { CheckCheckIcon, CheckIcon } from 'lucide-react'
import { AddressCardMessage } from '@/components/deals/addresses/AddressCardMessage'
import { OfferBlock } from '@/components/deals/offers/OfferBlock'
import { SmartImage } from '@/components/ui/images/SmartImage'
import { cn } from '@/lib/base/cn'
import { formatTime } from '@/lib/base/format-date'
import type { AddressCard } from '@/lib/deals/addresses/address-card'
import type { Pair, ThreadMessage } from '@/lib/deals/messages/message-queries'

type BubbleProps = { message: ThreadMessage; pair: Pair; onOpenImage: (src: string) => void }

export function MessageRow({ peerName, ...props }: BubbleProps & { peerName: string }) {
  const { sender_id, address_card, created_at, read_at } = props.message
  const isMine = sender_id === props.pair.userId
  return (
    <div
      className={cn(
        'flex max-w-[78%] flex-col gap-0.5',
        isMine ? 'items-end self-end' : 'items-start self-start',
      )}
    >
      <span className="sr-only">{isMine ? 'You' : peerName}:</span>
      {address_card ? (
        <AddressCardMessage card={address_card as AddressCard} mine={isMine} />
      ) : (
        <Bubble {...props} />
      )}
      <p className="flex items-center gap-1 px-1 text-2xs text-ink-faint">
        <time dateTime={created_at}>{formatTime(created_at)}</time>
        {isMine && read_at && <CheckCheckIcon role="img" aria-label="Read" className="size-3.5 text-gold" />}
        {isMine && !read_at && <CheckIcon role="img" aria-label="Sent" className="size-3.5" />}
      </p>
    </div>
  )
}

function Bubble({ message, pair, onOpenImage }: BubbleProps) {
  const { sender_id, body, image_url, offer } = message
  const isMine = sender_id === pair.userId
  return (
    <div
      className={cn(
        'max-w-full overflow-hidden rounded-lg',
        isMine ? 'rounded-br-sm' : 'rounded-bl-sm',
        offer ? 'w-68 border border-gold/45 bg-surface' : isMine ? 'bg-gold/20' : 'bg-raised',
        image_url && 'w-68',
      )}
    >
      {image_url && (
        <button
          type="button"
          aria-label="View image"
          onClick={() => onOpenImage(image_url)}
          className="block w-full focus-visible:p-1 focus-visible:-outline-offset-2"
        >
          <SmartImage src={image_url} alt="attachment" fit="cover" aspectRatio="4/3" sizes="272px" />
        </button>
      )}
      {body && <p className="wrap-anywhere whitespace-pre-wrap px-3.5 py-2">{body}</p>}
      {offer && <OfferBlock offer={offer} pair={pair} />}
    </div>
  )
}
