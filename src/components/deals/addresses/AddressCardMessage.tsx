/*
 * Draws an address card as it appears in a chat and offers its parts for copying. The formatting
 * helpers turn the card into lines, a full text and a map link, and the component only arranges
 * them. The same component serves as the preview before a card is sent.
 */
import { CopyIcon, ExternalLinkIcon, type LucideIcon, MapPinIcon, PhoneIcon, UserIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'
import { copyText } from '@/lib/base/copy-text'
import {
  type AddressCard,
  formatAddressCardText,
  formatAddressLines,
  mapSearchUrl,
} from '@/lib/deals/addresses/address-card'

/**
 * The label begins the success message, as in "Contact copied". A refused copy gives the same
 * message for all buttons.
 */
async function copy(text: string, label: string) {
  await copyText(text, { copied: `${label} copied`, refused: 'Copy failed' })
}

/** An address in a chat message, with buttons that copy it. */
export function AddressCardMessage({ card, mine }: { card: AddressCard; mine: boolean }) {
  // Keeps one part of the address per line for display. The copied version is a single line: "12
  // Oak Street\nPasig" becomes "12 Oak Street, Pasig".
  const lines = formatAddressLines(card)
  // May be empty, in which case the Maps button is left out.
  const mapUrl = mapSearchUrl(card)
  // `name` is the text on the button and `label` goes into the message, so pressing "All" reports
  // "Details copied".
  const copies = [
    { name: 'All', label: 'Details', text: formatAddressCardText(card) },
    { name: 'Contact', label: 'Contact', text: card.contact_number ?? '' },
    { name: 'Address', label: 'Address', text: lines.replaceAll('\n', ', ') },
  ]
  // `mine` changes nothing but the colour of the border.
  return (
    <div
      className={cn(
        'grid w-72 max-w-full grid-cols-1 gap-1.5 rounded-lg border bg-surface p-3.5',
        mine ? 'border-gold/45' : 'border-line',
      )}
    >
      <p className="mb-0.5 flex flex-wrap items-center justify-between gap-x-3 font-semibold text-md">
        Shipping Details
        {card.label && <Badge className="wrap-anywhere uppercase">{card.label}</Badge>}
      </p>
      <Line icon={UserIcon} text={card.full_name} />
      <Line icon={PhoneIcon} text={card.contact_number} />
      <Line icon={MapPinIcon} text={lines} />
      <div className="mt-1.5 grid grid-cols-2 gap-2 *:px-2">
        {copies.map(({ name, label, text }) => (
          <Button key={name} size="sm" onClick={() => copy(text, label)}>
            <CopyIcon role="img" aria-label="Copy" />
            {name}
          </Button>
        ))}
        {mapUrl && (
          <Button size="sm" asChild>
            <a href={mapUrl} target="_blank" rel="noopener noreferrer">
              <ExternalLinkIcon aria-hidden />
              Maps
            </a>
          </Button>
        )}
      </div>
    </div>
  )
}

/**
 * A null text leaves the icon with nothing beside it. `whitespace-pre-line` is what keeps the line
 * breaks of the address visible.
 */
function Line({ icon: Icon, text }: { icon: LucideIcon; text: string | null }) {
  return (
    <p className="flex gap-2 text-md">
      <Icon aria-hidden className="mt-0.5 size-4 shrink-0 text-ink-faint" />
      <span className="wrap-anywhere whitespace-pre-line">{text}</span>
    </p>
  )
}
