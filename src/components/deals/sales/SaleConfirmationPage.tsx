import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import { TriangleAlertIcon } from 'lucide-react'
import { PageSpinner } from '@/components/deals/PageSpinner'
import { Button } from '@/components/ui/button'
import { EmptyState } from '@/components/ui/empty-state'
import { QueryError } from '@/components/ui/query-error'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { saleQuery } from '@/lib/deals/sales/sale-queries'
import { SaleDetails } from './SaleDetails'

const route = getRouteApi('/sale-confirmation/$id')

export function SaleConfirmationPage() {
  const { id } = route.useParams()
  const { user, loading } = useAuth()
  if (loading) return <PageSpinner />
  return user ? <OpenedSale key={id} id={id} userId={user.id} /> : <SaleNotFound isVisitor />
}

function OpenedSale({ id, userId }: { id: string; userId: string }) {
  const { data: sale, isError, refetch } = useQuery(saleQuery(id, userId))
  if (sale) return <SaleDetails sale={sale} userId={userId} />
  if (isError) return <QueryError message="Unable to load this sale. Please try again." onRetry={refetch} />
  return sale === null ? <SaleNotFound /> : <PageSpinner />
}

/** Asks visitors to log in, since the sale may exist although they can't read it. */
function SaleNotFound({ isVisitor = false }: { isVisitor?: boolean }) {
  const { id } = route.useParams()
  return (
    <EmptyState
      icon={TriangleAlertIcon}
      title="Sale confirmation not found"
      action={
        <Button asChild>
          <Link to="/">Back home</Link>
        </Button>
      }
    >
      <p>This confirmation link may have expired or been removed.</p>
      {isVisitor && (
        <p className="mt-3 text-ink">
          Please{' '}
          <Link to="/login" search={{ redirect: `/sale-confirmation/${id}` }} className="link underline">
            log in
          </Link>{' '}
          to confirm this sale.
        </p>
      )}
    </EmptyState>
  )
}
