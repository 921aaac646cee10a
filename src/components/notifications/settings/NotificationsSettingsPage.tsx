/*
 * The settings page for notifications, open only to signed-in users. The outer component settles
 * who the user is, and the inner one loads that user's category switches and lays out the cards.
 */
import { Link, Navigate } from '@tanstack/react-router'
import { ArrowLeftIcon } from 'lucide-react'
import { IconButton } from '@/components/ui/icon-button'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import {
  type CategorySwitches,
  useCategorySwitches,
} from '@/lib/notifications/settings/use-category-switches'
import { CategoryCard } from './CategoryCard'
import { PushCard } from './PushCard'

export function NotificationsSettingsPage() {
  const { loading, user } = useAuth()
  // The key makes React build the settings anew when another account signs in, so no state of the
  // previous user carries over.
  if (user) return <Settings key={user.id} userId={user.id} />
  // While the sign-in state is still loading nothing is shown, because a redirect now could send a
  // signed-in user to the login page. With replace, the back button doesn't return here only to be
  // redirected again.
  return loading ? null : <Navigate to="/login" replace />
}

function Settings({ userId }: { userId: string }) {
  // Called once and shared, so the status lines describe the same state and the same last save as
  // the switches above them.
  const switches = useCategorySwitches(userId)
  return (
    <div className="grid grid-cols-1 gap-4">
      <div className="-ml-2.5 flex items-center gap-1">
        <IconButton label="Back to profile" asChild>
          <Link to="/profile">
            <ArrowLeftIcon />
          </Link>
        </IconButton>
        <h1>Notification Settings</h1>
      </div>
      <PushCard userId={userId} />
      <CategoryCard switches={switches} />
      <StatusLines userId={userId} switches={switches} />
      <p className="text-ink-soft text-sm">
        On iPhone, install Holvane to your Home Screen first to receive push notifications.
      </p>
    </div>
  )
}

/** Details for support, for when a switch doesn't keep its setting. */
function StatusLines({ userId, switches }: { userId: string; switches: CategorySwitches }) {
  const { isLoaded, lastSave } = switches
  return (
    <ul className="text-ink-faint text-xs">
      <li>User ID: {userId}</li>
      <li>Preference row exists: {isLoaded ? 'yes' : 'no'}</li>
      <li>Preferences row loaded: {isLoaded ? 'yes' : 'no'}</li>
      <li>Last save status: {lastSave.status}</li>
      <li>Last error message: {lastSave.error || 'none'}</li>
    </ul>
  )
}
