/*
 * Runs the page where a signed-in user has photos of a card graded. The outer component settles
 * who the user is; the inner one combines the user's monthly usage with the scan workflow to
 * decide whether a scan may start. While the workflow is idle, a button starts border detection,
 * and after that the scan's steps take the button's place. The photo slots stay on the page in
 * every phase, and share their preview URLs with the steps.
 */
import { useQuery } from '@tanstack/react-query'
import { Navigate } from '@tanstack/react-router'
import { LockIcon, SparklesIcon } from 'lucide-react'
import { BackLink } from '@/components/ui/back-link'
import { Button } from '@/components/ui/button'
import { usePreviewUrl } from '@/components/ui/images/use-preview-url'
import { Notice } from '@/components/ui/notice'
import { Spinner } from '@/components/ui/spinner'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { usePregrade } from '@/lib/collector/pregrade/page/use-pregrade'
import { usageQuery } from '@/lib/collector/pregrade/pregrade-queries'
import { ScanHistorySection } from './history/ScanHistorySection'
import { PhotoChoice, ShootingTips } from './PhotoChoice'
import { ScanSteps } from './ScanSteps'
import { LimitNotice, RESET_NOTE, UsageBox } from './UsageBox'

export function PreGradePage() {
  const { user, loading } = useAuth()
  // Comes before the check for a user: redirecting while the session is still loading could send a
  // signed-in user to the login page.
  if (loading)
    return (
      <div className="py-16 text-center">
        <Spinner label="Loading…" />
      </div>
    )
  // `replace` keeps this page out of the history, so that going back from the login page doesn't
  // lead straight to the redirect again.
  if (!user) return <Navigate to="/login" search={{ redirect: '/pregrade' }} replace />
  // The key remounts the page when the account changes, so that component state such as chosen
  // photos doesn't pass from one user to the next.
  return <PreGrade key={user.id} userId={user.id} />
}

function PreGrade({ userId }: { userId: string }) {
  const { isAdmin } = useAuth()
  const { data: usage, isPending: isCounting, isSuccess: isCounted } = useQuery(usageQuery(userId))
  const pregrade = usePregrade(userId, isAdmin)
  const { phase, photos } = pregrade.workflow
  // Created here once because both `PhotoChoice` and `ScanSteps` show them.
  const previews = { front: usePreviewUrl(photos.front), back: usePreviewUrl(photos.back) }

  // While the usage is unknown, only admins count as unlimited.
  const isUnlimited = isAdmin || usage?.unlimited === true
  // `isCounted` ensures that `usage` exists. While the count is loading or after it failed, the
  // limit doesn't count as reached, so no limit notice appears.
  const isLimitReached = !isUnlimited && isCounted && usage.remaining === 0
  // Waits for the count even for admins. If 1 scan remains and both photos are chosen, the button
  // is enabled; at 0 it is locked. After a failed count, the photos alone decide.
  const canRun = photos.front && photos.back && !isLimitReached && !isCounting

  return (
    <div className="grid grid-cols-1 gap-4">
      <Header />
      <UsageBox usage={usage} isLoading={isCounting} isUnlimited={isUnlimited} />
      {isLimitReached && <LimitNotice limit={usage.limit} />}
      <ShootingTips />
      <PhotoChoice pregrade={pregrade} previews={previews} disabled={isLimitReached} />
      {phase === 'idle' ? (
        <Button variant="main" disabled={!canRun} onClick={pregrade.detect}>
          {isLimitReached ? <LockIcon aria-hidden /> : <SparklesIcon aria-hidden />}
          {isLimitReached ? 'Monthly limit reached' : 'Detect borders & start scan'}
        </Button>
      ) : (
        <ScanSteps pregrade={pregrade} previews={previews} />
      )}
      <ScanHistorySection userId={userId} />
      {!isUnlimited && <p className="text-center text-ink-faint text-xs">{RESET_NOTE}</p>}
      <Disclaimer />
    </div>
  )
}

const Header = () => (
  <header>
    <div className="mb-2">
      <BackLink to="/profile">Back to profile</BackLink>
    </div>
    <h1>AI Pre-Grade</h1>
    <p className="mt-0.5 text-ink-faint text-sm">Collector utility · Beta</p>
    <p className="mt-2 text-ink-soft text-md">
      Get a quick AI read on a card's surface, corners, edges, and centering before you list, trade, or submit
      for grading.
    </p>
  </header>
)

const Disclaimer = () => (
  <Notice>
    <p className="font-semibold text-ink">Assistant tool only</p>
    <p className="mt-0.5">
      AI Pre-Grade is based only on uploaded photos. It is{' '}
      <strong className="text-ink">not an official PSA, BGS, or CGC grade</strong> and does not guarantee
      grading results. Use it as a quick second opinion — not as proof of condition.
    </p>
  </Notice>
)
