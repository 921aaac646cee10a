import {
  CheckIcon,
  CircleXIcon,
  EyeIcon,
  EyeOffIcon,
  FlagIcon,
  RepeatIcon,
  ShieldCheckIcon,
  StickyNoteIcon,
  TrendingUpIcon,
  TriangleAlertIcon,
  UserXIcon,
} from 'lucide-react'
import { ActionButton } from '@/components/staff/ActionButton'
import { LocalTime } from '@/components/staff/LocalTime'
import { NotesDialog } from '@/components/staff/NotesDialog'
import { CardRow, StaffCard } from '@/components/staff/StaffCard'
import { Badge } from '@/components/ui/badge'
import { formatPrice } from '@/lib/base/format-price'
import {
  approveSale,
  excludeSale,
  flagSale,
  isFurtherCopy,
  type ReviewedSale,
  reincludeSale,
  saveSaleNotes,
} from '@/lib/deals/sales/sale-review-queries'
import { shortId } from '@/lib/staff/display-name-of'
import { useStaffAction } from '@/lib/staff/staff-action'

const FLAG_LABEL = new Map([
  ['self_deal', { label: 'Self deal', icon: UserXIcon }],
  ['repeat_pair', { label: 'Repeat pair', icon: RepeatIcon }],
  ['price_outlier', { label: 'Price outlier', icon: TrendingUpIcon }],
])

export function ReviewedSaleCard({ sale }: { sale: ReviewedSale }) {
  return (
    <StaffCard label={sale.title}>
      <div className="flex gap-3">
        <div className="min-w-0 flex-1">
          <h2 title={sale.title} className="truncate text-base">
            {sale.title}
          </h2>
          <p className="text-ink-faint text-xs">{describeItem(sale)}</p>
        </div>
        <div className="shrink-0 text-end">
          <p className="price text-base">{formatPrice(sale.final_price)}</p>
          <p className="text-ink-faint text-xs">{sale.transaction_type}</p>
        </div>
      </div>
      <CardRow className="gap-1.5">
        <Badge>Seller: @{sale.seller?.username ?? shortId(sale.seller_id)}</Badge>
        <Badge>Buyer: @{sale.buyer?.username ?? shortId(sale.buyer_id)}</Badge>
        <SaleStateBadge sale={sale} />
        {sale.excluded_from_market && (
          <Badge tone="bad">
            <EyeOffIcon aria-hidden />
            Excluded from market
          </Badge>
        )}
        {isFurtherCopy(sale) && <Badge>Further copy</Badge>}
        {sale.suspicion_flags.map((code) => (
          <SuspicionBadge key={code} code={code} />
        ))}
      </CardRow>
      {sale.buyer_response_notes && (
        <p className="text-ink-soft">Buyer note: "{sale.buyer_response_notes}"</p>
      )}
      {sale.admin_notes && (
        <p className="flex gap-1.5 whitespace-pre-line text-ink-soft">
          <StickyNoteIcon aria-label="Admin notes" className="mt-0.5 size-4 shrink-0 text-ink-faint" />
          {sale.admin_notes}
        </p>
      )}
      <Actions sale={sale} />
    </StaffCard>
  )
}

function describeItem({ game, category, set_name, card_number, language }: ReviewedSale) {
  const parts = [
    game,
    ` · ${category}`,
    set_name && ` · ${set_name}`,
    card_number && ` #${card_number}`,
    language && ` · ${language}`,
  ]
  return parts.filter(Boolean).join('')
}

/** The buyer's answer, whatever staff decided about the sale. */
function SaleStateBadge({ sale }: { sale: ReviewedSale }) {
  if (sale.buyer_rejected) {
    return (
      <Badge tone="bad">
        <CircleXIcon aria-hidden />
        Disputed
      </Badge>
    )
  }
  if (!sale.buyer_confirmed) return <Badge tone="warn">Pending</Badge>
  return (
    <Badge tone="good">
      <ShieldCheckIcon aria-hidden />
      Verified
    </Badge>
  )
}

function SuspicionBadge({ code }: { code: string }) {
  const { label, icon: Icon } = FLAG_LABEL.get(code) ?? { label: code, icon: TriangleAlertIcon }
  return (
    <Badge tone="bad">
      <Icon aria-hidden />
      {label}
    </Badge>
  )
}

function Actions({ sale }: { sale: ReviewedSale }) {
  const { run } = useStaffAction()
  const isExcluded = sale.excluded_from_market
  return (
    <CardRow>
      <ActionButton icon={CheckIcon} tone="good" action={() => approveSale(sale)}>
        Approve
      </ActionButton>
      <ActionButton icon={FlagIcon} tone="warn" action={() => flagSale(sale)}>
        Flag
      </ActionButton>
      <ActionButton
        icon={isExcluded ? EyeIcon : EyeOffIcon}
        action={() => (isExcluded ? reincludeSale(sale) : excludeSale(sale))}
      >
        {isExcluded ? 'Re-include' : 'Exclude from market'}
      </ActionButton>
      <NotesDialog
        list="admin-verified-sales"
        title="Admin notes on sale"
        placeholder="Why is this sale suspicious? Internal only."
        saveLabel="Save notes"
        notes={sale.admin_notes}
        onSave={(notes) => run(saveSaleNotes(sale, notes))}
      />
      <LocalTime at={sale.created_at} className="ml-auto text-ink-faint text-xs" />
    </CardRow>
  )
}
