import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link, Navigate, useNavigate } from '@tanstack/react-router'
import { ShieldCheckIcon, StarOffIcon } from 'lucide-react'
import { RowPhoto } from '@/components/accounts/profile/RowPhoto'
import { PageSpinner } from '@/components/deals/PageSpinner'
import { PartyLink } from '@/components/deals/sales/PartyLink'
import { BackLink } from '@/components/ui/back-link'
import { Badge } from '@/components/ui/badge'
import { EmptyState } from '@/components/ui/empty-state'
import { Panel } from '@/components/ui/panel'
import { QueryError } from '@/components/ui/query-error'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { formatPrice } from '@/lib/base/format-price'
import { type ReviewSubject, reviewSaleQuery } from '@/lib/deals/reviews/review-queries'
import { REVIEW_PAGE } from '@/lib/deals/reviews/review-rules'
import { itemOf, sideOf } from '@/lib/deals/sales/sale-facts'
import { ReviewForm } from './ReviewForm'

const route = getRouteApi('/review/$saleId')

export function ReviewPage() {
  const { saleId } = route.useParams()
  const { user, loading } = useAuth()
  if (loading) return <PageSpinner />
  return user ? (
    <OpenedReview key={saleId} saleId={saleId} userId={user.id} />
  ) : (
    <Navigate to="/login" search={{ redirect: `/review/${saleId}` }} replace />
  )
}

function OpenedReview({ saleId, userId }: { saleId: string; userId: string }) {
  const { data: subject, error, refetch } = useQuery(reviewSaleQuery(saleId, userId))
  const navigate = useNavigate()
  const wayBack = (
    <Link to="/profile" className="link justify-self-center">
      Back to profile
    </Link>
  )

  if (!subject && !error) return <PageSpinner />
  if (!subject) {
    return (
      <div className="grid gap-4">
        <QueryError message="Unable to load." detail={error?.message} onRetry={refetch} />
        {wayBack}
      </div>
    )
  }
  if ('refusal' in subject) return <EmptyState icon={StarOffIcon} title={subject.refusal} action={wayBack} />
  return (
    <div className="mx-auto grid max-w-lg grid-cols-1 gap-4">
      <BackLink to="/profile">Back</BackLink>
      <ReviewedSale {...subject} />
      <ReviewForm
        subject={subject}
        wording={REVIEW_PAGE}
        onSaved={() => navigate({ to: '/profile', search: { tab: 'transactions' } })}
      />
    </div>
  )
}

function ReviewedSale({ sale, userId }: ReviewSubject) {
  const item = itemOf(sale)
  const { role, other } = sideOf(sale, userId)
  return (
    <Panel className="flex gap-3">
      <RowPhoto src={item?.picture} />
      <div className="min-w-0">
        <h1 className="line-clamp-2 text-lg">{item?.title ?? sale.title}</h1>
        <p className="text-ink-soft text-sm">
          Reviewing {role === 'buyer' ? 'your seller' : 'your buyer'} <PartyLink party={other} />
        </p>
        <p className="mt-1 flex flex-wrap items-center gap-2">
          <span className="price">{formatPrice(sale.final_price)}</span>
          <Badge tone="good">
            <ShieldCheckIcon aria-hidden />
            Verified Completed
          </Badge>
        </p>
      </div>
    </Panel>
  )
}
