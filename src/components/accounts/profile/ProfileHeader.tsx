/*
 * Draws the top of the member's own profile page: avatar picker, name with verified mark,
 * username, location, breaker badge and the pencil button. It keeps no state itself. The parent
 * passes `isEditing` down and gets the wanted value back through `onEditingChange`, so header, bio
 * and editor can't disagree.
 */
import { BadgeCheckIcon, MapPinIcon, PencilIcon } from 'lucide-react'
import { BreakerProfileBadge } from '@/components/community/breaks/BreakerProfileBadge'
import { IconButton } from '@/components/ui/icon-button'
import type { Tables } from '@/lib/backend/database-types'
import { AvatarPicker } from './AvatarPicker'

export function ProfileHeader({
  profile,
  isEditing,
  onEditingChange,
}: {
  /**
   * The badge gets only the `id` from this row and loads its own data.
   */
  profile: Tables<'profiles'>
  isEditing: boolean
  onEditingChange: (isEditing: boolean) => void
}) {
  // The pencil both opens and closes the editor: it sends `!isEditing`, so a click while editing
  // sends `false`. `aria-expanded` tells screen readers which of the two applies.
  return (
    <header className="flex items-start gap-4">
      <AvatarPicker profile={profile} />
      <div className="grid min-w-0 flex-1 grid-cols-1 gap-0.5 pt-1">
        <h1 className="wrap-anywhere">
          {profile.display_name}
          {profile.verified && (
            <BadgeCheckIcon
              aria-label="Verified"
              className="ml-1.5 inline size-5 align-[-0.15em] text-gold"
            />
          )}
        </h1>
        <p className="truncate text-ink-soft">@{profile.username}</p>
        {/* Reserves space for the badge, which loads later, even if there is no location. */}
        <div className="flex min-h-5.5 flex-wrap items-center gap-x-2 gap-y-0.5">
          {profile.location && (
            <p className="flex items-center gap-1 text-ink-soft text-sm">
              <MapPinIcon aria-hidden className="size-4 shrink-0" />
              <span className="wrap-anywhere">{profile.location}</span>
            </p>
          )}
          <BreakerProfileBadge userId={profile.id} />
        </div>
      </div>
      <IconButton label="Edit profile" aria-expanded={isEditing} onClick={() => onEditingChange(!isEditing)}>
        <PencilIcon />
      </IconButton>
    </header>
  )
}
