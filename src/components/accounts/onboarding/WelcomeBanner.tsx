import { Link } from '@tanstack/react-router'
import { ChevronRightIcon, XIcon } from 'lucide-react'
import { useEffect } from 'react'
import { IconButton } from '@/components/ui/icon-button'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { isDismissed, isOnboardingEligible, trackOnboarding } from '@/lib/accounts/onboarding/onboarding'
import { useOnboarding } from '@/lib/accounts/onboarding/use-onboarding'
import { useMounted } from '@/lib/base/use-mounted'

const SURFACE = 'welcome'
const report = (event: string) => trackOnboarding(event, { surface: SURFACE })

/** Greets newcomers until they close it. */
export function WelcomeBanner() {
  const { loading, user } = useAuth()
  const [isShown, close] = useOnboarding(SURFACE)
  const isClosed = useMounted() && isDismissed(SURFACE)
  const mayCome = loading && !isClosed && isOnboardingEligible(user?.created_at)
  useEffect(() => {
    if (isShown) report('onboarding_shown')
  }, [isShown])

  // Reserves the banner's space, so that the content below doesn't move when it appears.
  if (!isShown) return mayCome ? <div className={boxClass} /> : null
  return (
    <section
      aria-labelledby="welcome-title"
      className={`${boxClass} relative rounded-lg bg-gold/8 px-4 py-3 inset-ring inset-ring-gold/25`}
    >
      <IconButton
        label="Dismiss welcome"
        className="absolute top-1 right-1"
        onClick={() => {
          close()
          report('onboarding_dismissed')
        }}
      >
        <XIcon />
      </IconButton>
      <p className="font-semibold text-gold text-xs">Welcome</p>
      <h2 id="welcome-title" className="mt-0.5">
        Welcome to Holvane
      </h2>
      <p className="mt-1 text-ink-soft text-md">
        Buy, sell, trade, auction, and join live breaks with Philippine trading card collectors.
      </p>
      <div className="mt-2 flex flex-wrap gap-x-3 gap-y-6.5 font-semibold text-gold text-sm [&>a]:touch-target [&>a]:inline-flex [&>a]:items-center">
        <Link to="/browse" onClick={() => report('onboarding_cta_marketplace')}>
          Explore Marketplace
          <ChevronRightIcon aria-hidden className="size-4" />
        </Link>
        <Link to="/how-it-works" onClick={() => report('onboarding_cta_how')}>
          How Holvane Works
        </Link>
      </div>
    </section>
  )
}

const boxClass = 'mt-4 min-h-36 max-[22rem]:min-h-50.5 sm:min-h-31'
