import { Link, useLocation } from '@tanstack/react-router'
import { LogInIcon, ShieldIcon, SparklesIcon, UserIcon } from 'lucide-react'
import { Suspense } from 'react'
import { IconButton } from '@/components/ui/icon-button'
import { lazyPart } from '@/components/ui/lazy-part'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { useMounted } from '@/lib/base/use-mounted'
import { deferred } from './deferred'
import holvaneMark from './holvane-mark.svg'

const NotificationBell = deferred(
  async () => (await import('@/components/notifications/bell/NotificationBell')).NotificationBell,
)

const EcosystemSearchBar = lazyPart(
  () => import('@/components/discovery/search/EcosystemSearchBar'),
  'EcosystemSearchBar',
)

export function Header() {
  return (
    <header className="sticky flat:static short:[body:has([data-fills-screen])_&]:hidden top-0 z-40 border-line/60 border-b bg-ground/86 pt-safe-0 backdrop-blur-lg">
      <div className="mx-auto flex h-14 max-w-3xl items-center gap-1.5 pr-2 pl-4 max-[359px]:gap-0 max-[359px]:pr-0">
        <Link to="/" className="mr-auto flex min-h-11 items-center gap-2.5">
          <img src={holvaneMark} alt="Holvane" width={32} height={32} className="rounded-[9px]" />
          <span className="leading-none max-[22rem]:hidden" aria-hidden>
            <span className="block bg-gold-sheen bg-clip-text font-bold font-display text-lg text-transparent leading-none">
              Holvane
            </span>
            <span className="mt-1 block text-[0.594rem] text-ink-faint uppercase leading-none tracking-[0.16em]">
              Marketplace
            </span>
          </span>
        </Link>
        <Bell />
        <ToolsLink />
        <StaffLink />
        <AccountLink />
      </div>
      <MetaSearch />
    </header>
  )
}

/**
 * Renders its box only after hydration. React would remove a server-rendered box while the box's code loads,
 * and whatever was typed into it would be lost.
 */
function MetaSearch() {
  const isOnMeta = useLocation({ select: ({ pathname }) => pathname.toLowerCase() === '/meta' })
  const isMounted = useMounted()
  if (!isOnMeta) return null
  return (
    <div className="mx-auto min-h-14.5 max-w-3xl px-4">
      <Suspense>
        {isMounted && <EcosystemSearchBar placeholder="Search cards, decks, leaders, archetypes..." />}
      </Suspense>
    </div>
  )
}

function Bell() {
  const { user } = useAuth()
  if (!useMounted() || !user) return null
  return <NotificationBell />
}

function ToolsLink() {
  return (
    <IconButton label="Trader Tools Beta" asChild>
      <Link to="/tools">
        <SparklesIcon />
        <span aria-hidden className="absolute right-1.5 bottom-1 font-bold text-2xs text-gold">
          β
        </span>
      </Link>
    </IconButton>
  )
}

function StaffLink() {
  const { isStaff } = useAuth()
  if (!useMounted() || !isStaff) return null
  return (
    <IconButton label="Admin" asChild>
      <Link to="/admin">
        <ShieldIcon />
      </Link>
    </IconButton>
  )
}

/** Rendered only after hydration, since it depends on the session, which the server doesn't know. */
function AccountLink() {
  const { user } = useAuth()
  if (!useMounted()) return <span className="size-11" />
  return user ? (
    <IconButton label="Profile" asChild>
      <Link to="/profile">
        <UserIcon />
      </Link>
    </IconButton>
  ) : (
    <IconButton label="Login" asChild>
      <Link to="/login">
        <LogInIcon />
      </Link>
    </IconButton>
  )
}
