/*
 * Shows the signed-in member's own profile. `ProfilePage` picks a dashboard, a placeholder, a
 * redirect or an error from the auth state alone. `Dashboard` then holds the editing flag that
 * header, bio and editor share, and stacks two groups of tabs. The lower group and the buttons
 * below it stay hidden until the member's listings have settled, so they don't jump. Both groups
 * read the same URL parameter, so a tab's value has to be unique across the two.
 */
import { useMutation, useQuery } from '@tanstack/react-query'
import { Link, Navigate } from '@tanstack/react-router'
import { BellIcon } from 'lucide-react'
import { useState } from 'react'
import { ProfileLFTab } from '@/components/community/lf/ProfileLFTab'
import { AddressBookManager } from '@/components/deals/addresses/AddressBookManager'
import { RecentMessages } from '@/components/deals/messages/RecentMessages'
import { ProfileReviewsTab } from '@/components/deals/reviews/ReceivedReviews'
import { PendingConfirmations } from '@/components/deals/sales/PendingConfirmations'
import { TransactionHistory } from '@/components/deals/sales/TransactionHistory'
import { ProfileShowcaseTab } from '@/components/sellers/showcase/ProfileShowcaseTab'
import { ProfileUpdatesTab } from '@/components/sellers/updates/SellerUpdates'
import { SellerVerificationApply } from '@/components/sellers/verification/SellerVerificationApply'
import { Button } from '@/components/ui/button'
import { Skeleton } from '@/components/ui/skeleton'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import type { Tables } from '@/lib/backend/database-types'
import { toast } from '@/lib/base/toast'
import { useBriefWait } from '@/lib/base/use-brief-wait'
import { ownListingsQuery } from '@/lib/listings/own-listing-queries'
import { ListingDefaultsTab } from './ListingDefaultsTab'
import { OwnListings } from './OwnListings'
import { ProfileEditor } from './ProfileEditor'
import { ProfileError } from './ProfileError'
import { ProfileHeader } from './ProfileHeader'
import { ProfileTabs } from './ProfileTabs'
import { SavedTab } from './SavedTab'

/**
 * The order of the checks matters: each one relies on the earlier ones having failed. The last
 * line is reached only with a user, no profile and nothing loading, which means that the profile
 * couldn't be fetched.
 */
export function ProfilePage() {
  const { loading, user, profile } = useAuth()
  // While the profile is refetched, the old one stays visible.
  if (user && profile) return <Dashboard profile={profile} />
  // Has to come before the check for a missing user. Otherwise a member whose session is still
  // being restored would be sent to the login page.
  if (loading) return <ProfilePlaceholder />
  // `replace` keeps this page out of the history. With a normal entry, the Back button on the
  // login page would lead here and straight back to the login.
  if (!user) return <Navigate to="/login" replace />
  return <ProfileError />
}

/**
 * Rendered only with a loaded profile, so nothing below has to handle a missing one.
 */
function Dashboard({ profile }: { profile: Tables<'profiles'> }) {
  // Lives here because three children depend on it: the header toggles it, the bio disappears
  // while it is `true`, and the editor opens with it and resets it after saving.
  const [isEditing, setIsEditing] = useState(false)
  // The tabs below wait for the listings, which would otherwise push them down.
  const isInPlace = !useBriefWait(useQuery(ownListingsQuery(profile.id)).isLoading)
  // The lower block is hidden rather than left out, so its panels are mounted and can load in the
  // meantime. `isInPlace` is also passed to its tabs, because scrolling to a tab has no effect
  // while it is hidden.
  return (
    <div className="grid grid-cols-1 gap-5">
      <ProfileHeader profile={profile} isEditing={isEditing} onEditingChange={setIsEditing} />
      {profile.bio && !isEditing && <p className="whitespace-pre-line">{profile.bio}</p>}
      <ProfileEditor profile={profile} isOpen={isEditing} onSaved={() => setIsEditing(false)} />
      <ProfileTabs
        title="Public profile"
        userId={profile.id}
        tabs={[
          { value: 'listings', label: 'Listings', Panel: OwnListings },
          { value: 'reviews', label: 'Reviews', Panel: ProfileReviewsTab },
          { value: 'updates', label: 'Updates', Panel: ProfileUpdatesTab },
          { value: 'showcase', label: 'Showcase', Panel: ProfileShowcaseTab },
        ]}
      />
      <div hidden={!isInPlace} className="grid grid-cols-1 gap-5">
        <ProfileTabs
          title="Your tools"
          isInPlace={isInPlace}
          userId={profile.id}
          tabs={[
            { value: 'saved', label: 'Saved', Panel: SavedTab },
            { value: 'transactions', label: 'Trans.', Panel: TransactionHistory },
            { value: 'confirmations', label: 'Pending', Panel: PendingConfirmations },
            { value: 'lf', label: 'LF', Panel: ProfileLFTab },
            { value: 'messages', label: 'Msgs', Panel: RecentMessages },
            { value: 'addresses', label: 'Address', Panel: AddressBookManager },
            { value: 'defaults', label: 'Defaults', Panel: ListingDefaultsTab },
          ]}
        />
        <SellerVerificationApply userId={profile.id} />
        <Button asChild>
          <Link to="/profile/notifications">
            <BellIcon aria-hidden />
            Notification settings
          </Link>
        </Button>
        <Button asChild>
          <Link to="/breaks/apply">Apply as Breaker</Link>
        </Button>
        <SignOutButton />
      </div>
    </div>
  )
}

/**
 * Needs no navigation of its own: once the auth context has no user, `ProfilePage` redirects to
 * the login.
 */
function SignOutButton() {
  const { signOut } = useAuth()
  const leave = useMutation({
    mutationFn: signOut,
    // A failed sign-out leaves the member on this page, so the message says that the session still
    // exists. `mutate` doesn't throw, which makes this the only place where the error shows up.
    onError: (error) => toast.error(`You are still signed in: ${error.message}`),
  })
  return (
    <Button busy={leave.isPending} onClick={() => leave.mutate()}>
      Sign out
    </Button>
  )
}

/**
 * Imitates the header with a circle and two bars for name and username, so that less moves when
 * the profile arrives.
 */
function ProfilePlaceholder() {
  return (
    <div className="grid gap-5">
      <div className="flex items-center gap-4">
        <Skeleton className="size-18 rounded-full" />
        <div className="grid flex-1 gap-2">
          <Skeleton className="h-7 w-1/2" />
          <Skeleton className="h-5 w-1/3" />
        </div>
      </div>
      <Skeleton className="h-11" />
      <Skeleton className="h-24 rounded-md" />
    </div>
  )
}
