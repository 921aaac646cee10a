import { Link, useLocation, useNavigate } from '@tanstack/react-router'
import { CountBadge } from '@/components/ui/count-badge'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { cn } from '@/lib/base/cn'
import { useUnreadMessageCount } from '@/lib/deals/messages/use-unread-message-count'
import { isSellHidden, isTabActive, TABS, type TabItem } from './tabs'

export function TabBar() {
  const path = useLocation({ select: (location) => location.pathname.toLowerCase() })
  const unread = useUnreadMessageCount()
  return (
    <nav
      aria-label="Main"
      className="fixed flat:static short:[body:has([data-fills-screen])_&]:hidden inset-x-0 bottom-0 z-40 border-line border-t print:hidden bg-ground/86 pb-safe-0 backdrop-blur-lg"
    >
      <div className="mx-auto grid h-16 max-w-3xl grid-cols-7">
        {TABS.map((tab) => (
          <Tab key={tab.to} tab={tab} path={path} badge={tab.to === '/messages' ? unread : 0} />
        ))}
      </div>
    </nav>
  )
}

function Tab({ tab, path, badge }: { tab: TabItem; path: string; badge: number }) {
  const { user } = useAuth()
  const navigate = useNavigate()
  const isActive = isTabActive(tab.to, path)
  const Icon = tab.icon

  // An empty column keeps the other tabs in their positions.
  if (tab.isPrimary && isSellHidden(path)) return <span aria-hidden />

  return (
    <Link
      to={tab.to}
      aria-current={isActive ? 'page' : undefined}
      aria-label={badge > 0 ? `${tab.label}, ${badge} unread` : tab.label}
      onClick={(event) => {
        if (!tab.needsSignIn || user) return
        event.preventDefault()
        navigate({ to: '/login', search: { redirect: tab.to } })
      }}
      className={cn(
        'relative flex min-w-0 flex-col items-center justify-center gap-1 text-[0.625rem] leading-none',
        isActive ? 'text-gold' : 'text-ink-faint hover:text-ink-soft',
      )}
    >
      {tab.isPrimary ? (
        <span
          data-raised-tab
          className={cn(
            '-mt-7 grid size-13 place-items-center rounded-full bg-gold-sheen text-on-gold shadow-[0_8px_22px_rgb(212_175_55/0.35)] transition-transform',
            isActive && 'scale-108',
          )}
        >
          <Icon className="size-6" aria-hidden />
        </span>
      ) : (
        <Icon
          className={cn('size-5.5', isActive && 'drop-shadow-[0_0_8px_rgb(212_175_55/0.5)]')}
          aria-hidden
        />
      )}
      <span className="max-w-full truncate max-[22rem]:tracking-[-0.04em]">{tab.label}</span>{' '}
      <CountBadge count={badge} className="top-1.5 left-1/2 ml-1" />
    </Link>
  )
}
