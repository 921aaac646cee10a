/*
 * Lets the user pick an AI profile for both sides of a matchup and repeats the active pair as
 * badges. The chosen profiles live in the calling panel, which can start from `DEFAULT_PROFILES`.
 */
import { choicesClass } from '@/components/audits/frame/Choice'
import { AiProfileBadge } from '@/components/simulator/AiProfileBadge'
import { AiProfileSelector } from '@/components/simulator/AiProfileSelector'
import type { SideProfiles } from '@/lib/audits/simulation-analytics/play-matchups'
import { DEFAULT_AI_PROFILE } from '@/lib/dozad-ai/profile-table'

/**
 * Both sides start with the same profile.
 */
export const DEFAULT_PROFILES: SideProfiles = { player: DEFAULT_AI_PROFILE, enemy: DEFAULT_AI_PROFILE }

type ProfileFieldsProps = {
  profiles: SideProfiles
  onChange: (profiles: SideProfiles) => void
  /** What the panel calls the second side. */
  enemyName: 'Enemy' | 'Opponent'
}

/**
 * Each selector copies `profiles` before replacing its own side, so changing one leaves the other
 * as it was. `enemyName` alters the visible wording only; the second side is stored under `enemy`
 * even when it is labelled Opponent.
 */
export function ProfileFields({ profiles, onChange, enemyName }: ProfileFieldsProps) {
  return (
    <>
      <div className={choicesClass}>
        <AiProfileSelector
          label="Player AI"
          value={profiles.player}
          onChange={(player) => onChange({ ...profiles, player })}
        />
        <AiProfileSelector
          label={`${enemyName} AI`}
          value={profiles.enemy}
          onChange={(enemy) => onChange({ ...profiles, enemy })}
        />
      </div>
      <p className="flex flex-wrap items-center gap-1.5 text-ink-soft text-sm">
        Active:
        <AiProfileBadge prefix="Player" profileId={profiles.player} />
        vs
        <AiProfileBadge prefix={enemyName} profileId={profiles.enemy} />
      </p>
    </>
  )
}
