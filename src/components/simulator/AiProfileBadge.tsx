/*
 * Turns a profile id and a version into a small badge, with the description as its tooltip.
 */
import { Badge } from '@/components/ui/badge'
import { resolveAiProfileMeta } from '@/lib/dozad-ai/profile-table'

type AiProfileBadgeProps = { profileId?: string | null; version?: string | null; prefix?: string }

/** The computer's level. Amber for results from before there were levels. */
export function AiProfileBadge({ profileId, version, prefix }: AiProfileBadgeProps) {
  // Either prop may be null or missing. Label, version and tone are all taken from the resolved
  // result, so the version shown is not simply the prop.
  const resolved = resolveAiProfileMeta(profileId, version)
  return (
    <Badge
      tone={resolved.isLegacy ? 'warn' : 'info'}
      title={resolved.profile.description}
      className="inset-ring inset-ring-current/35 inline-block truncate font-normal"
    >
      {prefix && <span className="text-ink-soft">{prefix}: </span>}
      <b className="font-semibold">{resolved.profile.label} AI</b>
      <span className="text-ink-soft"> · {resolved.version}</span>
    </Badge>
  )
}
