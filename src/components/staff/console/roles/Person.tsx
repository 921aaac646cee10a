/*
 * Shows a person's avatar, name and username in a row, marking the viewer's own entry with
 * "(you)".
 */
import { Avatar } from '@/components/ui/avatar'

type PersonProps = {
  name: string
  profile: { username: string; avatar_url: string | null } | undefined
  isViewer?: boolean
}

export function Person({ name, profile, isViewer = false }: PersonProps) {
  return (
    <div className="flex min-w-32 flex-1 items-center gap-3">
      <Avatar name={name} src={profile?.avatar_url} />
      <div className="min-w-0">
        <h3>
          {name} {isViewer && <span className="font-normal font-sans text-ink-faint text-sm">(you)</span>}
        </h3>
        <p className="truncate text-ink-faint text-sm">@{profile?.username ?? 'unknown'}</p>
      </div>
    </div>
  )
}
