import { XIcon } from 'lucide-react'
import { useState } from 'react'
import { VerifiedBadge } from '@/components/sellers/trust/VerifiedBadge'
import { Avatar } from '@/components/ui/avatar'
import { Field } from '@/components/ui/field'
import { IconButton } from '@/components/ui/icon-button'
import { Panel } from '@/components/ui/panel'
import { SearchInput } from '@/components/ui/search-input'
import { Spinner } from '@/components/ui/spinner'
import { type Buyer, useBuyerSearch } from '@/lib/deals/sales/use-buyer-search'

/**
 * Lets the seller search for the buyer. The suggestions stay open when the field loses focus, so that the
 * keyboard can reach them, and a finger can scroll them.
 */
export function BuyerSearch({ sellerId, onChoose }: { sellerId: string; onChoose: (buyer: Buyer) => void }) {
  const [text, setText] = useState('')
  const { buyers, isSearching, hasFailed } = useBuyerSearch(text, sellerId)
  return (
    <Field label="Buyer" hint="Buyer must already have an account on Holvane.">
      <SearchInput
        placeholder="Search username or name"
        autoCapitalize="none"
        autoCorrect="off"
        spellCheck={false}
        maxLength={60}
        value={text}
        onValueChange={setText}
      />
      {text.trim().length >= 2 && (
        <Panel aria-live="polite" className="grid grid-cols-1 p-1">
          {isSearching && (
            <p className="p-2.5 text-sm">
              <Spinner label="Searching…" />
            </p>
          )}
          {!isSearching && buyers.length === 0 && (
            <p className="p-2.5 text-ink-soft text-sm">
              {hasFailed
                ? 'The search failed. Check your connection and type the name again.'
                : 'No matching user found. Buyer must create an account first.'}
            </p>
          )}
          {!isSearching &&
            buyers.map((buyer) => (
              <button
                key={buyer.id}
                type="button"
                onClick={() => onChoose(buyer)}
                className="rounded-sm px-2.5 py-1.5 text-start hover:bg-ink/9"
              >
                <BuyerName buyer={buyer} />
              </button>
            ))}
        </Panel>
      )}
    </Field>
  )
}

export function ChosenBuyer({ buyer, onChange }: { buyer: Buyer; onChange: () => void }) {
  return (
    <Panel className="flex items-center gap-2 pr-1.5 inset-ring-gold/45">
      <div className="min-w-0 flex-1">
        <p className="mb-1.5 text-ink-soft text-xs">Selected buyer</p>
        <BuyerName buyer={buyer} />
      </div>
      <IconButton label="Change buyer" onClick={onChange}>
        <XIcon />
      </IconButton>
    </Panel>
  )
}

function BuyerName({ buyer }: { buyer: Buyer }) {
  return (
    <span className="flex items-center gap-2.5">
      <Avatar name={buyer.display_name} src={buyer.avatar_url} letters={2} className="text-sm" />
      <span className="min-w-0">
        <span className="flex items-center gap-1.5 font-medium">
          <span className="truncate">{buyer.display_name}</span>
          {buyer.verified && <VerifiedBadge />}
        </span>
        <span className="block truncate text-ink-soft text-sm">@{buyer.username}</span>
      </span>
    </span>
  )
}
