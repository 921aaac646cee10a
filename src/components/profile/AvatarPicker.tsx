/*
 * Lets the user replace their profile picture. A picked file is checked, uploaded and followed by
 * a refresh of the profile in the auth context, and toasts report how it went.
 */
import { type ChangeEvent, useState } from 'react'
import { Avatar } from '@/components/ui/avatar'
import { useAuth } from '@/lib/auth/auth-context'
import type { Tables } from '@/lib/backend/database-types'
import { AVATAR_TYPES, refuseAvatar, uploadAvatar } from '@/lib/profile/profile-changes'
import { toast } from '@/lib/toast'

/** The user's picture; pressing it picks another one. */
export function AvatarPicker({ profile }: { profile: Tables<'profiles'> }) {
  const { refreshProfile } = useAuth()
  const [isUploading, setIsUploading] = useState(false)

  async function upload(event: ChangeEvent<HTMLInputElement>) {
    const [file] = event.target.files ?? []
    // The same file can be picked again.
    event.target.value = ''
    // Closing the file dialog without a choice can leave the list empty.
    if (!file) return
    const refusal = refuseAvatar(file)
    if (refusal) return toast.error(refusal)

    // Set only after the checks, so a refused file never disables the input. The finally block
    // enables it again after success and failure alike.
    setIsUploading(true)
    try {
      await uploadAvatar(profile.id, file)
      toast.success('Profile picture updated')
      await refreshProfile()
    } catch (error) {
      // Falls back to the general text if the thrown value isn't an Error or its message is empty.
      toast.error((error instanceof Error && error.message) || 'Upload failed')
    } finally {
      setIsUploading(false)
    }
  }

  // The label wraps the hidden input, so pressing the picture opens the file dialog. The accept
  // list only guides that dialog, so refuseAvatar still has to check the file.
  return (
    <label className="relative shrink-0 cursor-pointer overflow-hidden rounded-full outline-offset-2 has-focus-visible:outline-2 has-focus-visible:outline-gold has-disabled:cursor-default">
      <Avatar size="lg" name={profile.display_name} src={profile.avatar_url} />
      <span
        aria-hidden
        className="absolute inset-x-0 bottom-0 bg-black/65 pt-0.5 pb-1.5 text-center font-semibold text-2xs text-white"
      >
        {isUploading ? '…' : 'Change'}
      </span>
      <input
        type="file"
        aria-label="Change profile picture"
        accept={AVATAR_TYPES.join()}
        disabled={isUploading}
        className="sr-only"
        onChange={upload}
      />
    </label>
  )
}
