/*
 * Reports on the AI opponent in three independent panels: its progress through the phases, its
 * latest attack choice and the trail of its decisions. They share no props or local state; each
 * reads its own part of the store and renders nothing when that part has nothing to show.
 */
import { Badge } from '@/components/ui/badge'
import { Collapsible } from '@/components/ui/collapsible'
import { Panel } from '@/components/ui/panel'
import { Spinner } from '@/components/ui/spinner'
import { PHASES } from '@/data/starter-decks'
import type { AiTrailEntry } from '@/lib/simulator/playtest/state'
import { ScrollList } from '../controls/ScrollList'
import { usePlaytest } from '../playtest-context'

export function AiThinkingBanner() {
  const isThinking = usePlaytest((state) => state.aiThinking)
  // Selects which phase badge is lit. With no current phase, all of them stay neutral.
  const phase = usePlaytest((state) => state.aiCurrentPhase)
  if (!isThinking) return null
  return (
    <Panel className="flex flex-wrap items-center gap-x-3 gap-y-1.5 px-3 py-2 text-sm">
      <Spinner label="AI opponent is taking its turn…" className="size-4 text-bad" />
      <p className="flex gap-1">
        {PHASES.map(({ key, label }) => (
          <Badge key={key} tone={key === phase ? 'bad' : 'neutral'} aria-current={key === phase}>
            {label}
          </Badge>
        ))}
      </p>
    </Panel>
  )
}

export function AiDecisionBox() {
  const decision = usePlaytest((state) => state.lastAiDecision)
  // Covers two cases at once: no decision yet, and a decision in which nothing was chosen.
  if (!decision?.chosen) return null
  const { chosen, ranked, engine, lethalDetected, lethalReason, lethalBonus } = decision
  // Skips first place and lists at most the next three. The index restarts at 0 after the slice,
  // so 2 is added to get the rank: index 0 becomes "#2". With 6 ranked attacks the lines run from
  // #2 to #4, while the title counts all 5 behind the first. The rank also keeps the lines unique,
  // which matters because they serve as React keys.
  const alternatives = ranked
    .slice(1, 4)
    .map(
      ({ attackerName, targetName, score }, index) =>
        `#${index + 2} ${attackerName} → ${targetName} · ${Math.round(score)}`,
    )
  return (
    <Panel className="wrap-anywhere px-3 py-2 text-ink-soft text-xs">
      <div className="flex flex-wrap items-center gap-x-2">
        <h2 className="text-ink text-sm">AI Decision</h2>
        <span>engine: {engine}</span>
        {lethalDetected && <Badge tone="bad">LETHAL</Badge>}
      </div>
      <p className="text-ink">
        {chosen.attackerName} → {chosen.targetName} ({chosen.attackerPower} vs {chosen.targetEffectivePower} ·
        score {Math.round(chosen.score)})
      </p>
      <p>{chosen.reasons.join(' · ') || '—'}</p>
      {alternatives.length > 0 && (
        <Collapsible title={`Top alternatives (${ranked.length - 1})`} className="-mb-2">
          {alternatives.map((line) => (
            <p key={line}>{line}</p>
          ))}
        </Collapsible>
      )}
      {lethalDetected && (
        <p className="text-bad">
          lethal: {lethalReason} (+{lethalBonus})
        </p>
      )}
    </Panel>
  )
}

export function AiTurnTrail() {
  const { trail, isThinking, phase } = usePlaytest((state) => ({
    trail: state.aiDecisionTrail,
    isThinking: state.aiThinking,
    phase: state.aiCurrentPhase,
  }))
  // An empty trail hides the panel even while the AI is thinking; the banner already covers that
  // moment.
  if (trail.length === 0) return null
  const count = `${trail.length} ${trail.length === 1 ? 'decision' : 'decisions'}`
  // `open` is tied to the thinking flag, and the title falls back to "idle" when there is no
  // current phase.
  return (
    <Panel className="pt-dev-only px-3 py-0 text-xs">
      <Collapsible open={isThinking} title={`AI Turn Trail · phase: ${phase ?? 'idle'} · ${count}`}>
        <ScrollList aria-label="AI Turn Trail" className="list-inside list-decimal">
          {trail.map((entry, position) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the trail only grows
            <TrailRow key={position} {...entry} />
          ))}
        </ScrollList>
      </Collapsible>
    </Panel>
  )
}

/**
 * Older or simpler entries may lack alternatives, so the list defaults to empty. The score is
 * tested against undefined because 0 is a valid score and must still be printed.
 */
function TrailRow({ phase, action, reason, score, alternatives = [] }: AiTrailEntry) {
  // One line for the reason and one for each alternative, so two alternatives give three lines.
  // They are joined with line breaks, which `whitespace-pre-line` keeps visible.
  const details = [
    reason,
    ...alternatives.map((other) => `alt: ${other.action} · ${Math.round(other.score)}`),
  ]
  return (
    <li className="wrap-anywhere">
      [{phase}] {action}
      {score !== undefined && ` · ${Math.round(score)}`}
      <p className="whitespace-pre-line pl-3 text-ink-soft">{details.join('\n')}</p>
    </li>
  )
}
