import { AiProfileBadge } from '@/components/simulator/AiProfileBadge'
import { AI_PROFILES } from '@/lib/dozad-ai/profile-table'
import type { BoardSide } from '@/lib/dozad-rules'
import type { RunSettings } from '@/lib/simulator/playtest/diagnostics/test-run'

type ProfileBadgeProps = Pick<RunSettings, 'profiles'> & { side: BoardSide; prefix: string }

/**
 * The level of one side's computer player. Reports aren't saved, so the level's current version is the one
 * that played.
 */
export function ProfileBadge({ profiles, side, prefix }: ProfileBadgeProps) {
  return (
    <AiProfileBadge
      profileId={profiles[side]}
      version={AI_PROFILES[profiles[side]].version}
      prefix={prefix}
    />
  )
}
