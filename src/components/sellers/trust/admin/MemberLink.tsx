/*
 * Shows a member as a link to their seller page, or as plain text when there is no id to link to.
 */
import { Link } from '@tanstack/react-router'

type MemberLinkProps = {
  /** `null` if the account no longer exists. */
  id: string | null
  profile: { username: string } | null
}

export function MemberLink({ id, profile }: MemberLinkProps) {
  // Without a profile this gives `@?`.
  const name = `@${profile?.username ?? '?'}`
  if (!id) return name
  return (
    <Link to="/seller/$id" params={{ id }} className="link underline decoration-gold/40 underline-offset-2">
      {name}
    </Link>
  )
}
