import { useMutation } from '@tanstack/react-query'
import type { ChangeEvent } from 'react'
import { Avatar } from '@/components/ui/avatar'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { AVATAR_TYPES, uploadAvatar, validateAvatar } from '@/lib/accounts/profile/profile-changes'
import type { Tables } from '@/lib/backend/database-types'
import { toast } from '@/lib/base/toast'

/** The user's profile picture. Clicking it lets them choose a new one. */
export function AvatarPicker({ profile }: { profile: Tables<'profiles'> }) {
  const { refreshProfile } = useAuth()
  const upload = useMutation({
    mutationFn: (file: File) => uploadAvatar(profile.id, file),
    onSuccess: () => {
      toast.success('Profile picture updated')
      return refreshProfile()
    },
    onError: (error) => toast.error(error.message || 'Upload failed'),
  })

  function pick(event: ChangeEvent<HTMLInputElement>) {
    const [file] = event.target.files ?? []
    // Otherwise, choosing the same file again wouldn't fire a `change` event.
    event.target.value = ''
    if (!file) return
    const refusal = validateAvatar(file)
    if (refusal) toast.error(refusal)
    else upload.mutate(file)
  }

  return (
    <label className="relative shrink-0 cursor-pointer overflow-hidden rounded-full outline-offset-2 has-focus-visible:outline-2 has-focus-visible:outline-gold has-disabled:cursor-default">
      <Avatar size="lg" name={profile.display_name} src={profile.avatar_url} />
      <span
        aria-hidden
        className="absolute inset-x-0 bottom-0 bg-black/65 pt-0.5 pb-1.5 text-center font-semibold text-2xs text-white"
      >
        {upload.isPending ? '…' : 'Change'}
      </span>
      <input
        type="file"
        aria-label="Change profile picture"
        accept={AVATAR_TYPES.join()}
        disabled={upload.isPending}
        className="sr-only"
        onChange={pick}
      />
    </label>
  )
}
