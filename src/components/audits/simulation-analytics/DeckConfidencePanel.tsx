/*
 * Presents a finished confidence result: the score with its tier, a row of key figures, the
 * score's breakdown, the warnings and the unsupported effects. Nothing is calculated about the
 * decks here; the panel formats the values it is given and decides which ones to highlight. Tiers
 * and impacts are turned into tones through lookup tables, while `StatTile` applies the warning
 * look to figures that cross a limit.
 */
import { InfoIcon, ShieldCheckIcon, TriangleAlertIcon } from 'lucide-react'
import { Block, Facts, Note, Toned } from '@/components/audits/frame/blocks'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { Badge } from '@/components/ui/badge'
import { ProgressBar } from '@/components/ui/progress-bar'
import { type Columns, column } from '@/lib/audits/frame/column'
import type { Tone } from '@/lib/audits/frame/tone'
import type {
  ConfidenceTier,
  DeckConfidence,
  EffectImpact,
} from '@/lib/audits/simulation-analytics/deck-confidence'

/**
 * Typed as a full `Record`, so a tier added to `ConfidenceTier` won't compile until it has a tone
 * here. Five tiers share three tones, which is why the badge also prints the tier's label.
 */
const TIER_TONES: Record<ConfidenceTier, Tone> = {
  very_high: 'good',
  high: 'good',
  moderate: 'warn',
  low: 'warn',
  experimental: 'bad',
}

/**
 * Here a high impact is bad, the reverse of the tiers above, where high is good.
 */
const IMPACTS: Record<EffectImpact, { label: string; tone: Tone }> = {
  high: { label: 'High', tone: 'bad' },
  medium: { label: 'Medium', tone: 'warn' },
  low: { label: 'Low', tone: 'neutral' },
}

/**
 * Effect texts can be long, so the cell is clamped to three lines to keep the rows short.
 */
const EFFECT_COLUMNS: Columns<DeckConfidence['unsupportedEffects'][number]> = {
  Card: column.text('card', { sub: (row) => `${row.cardCode} · ${row.timing}` }),
  Effect: column.view((row) => <span className="line-clamp-3">{row.effectText}</span>, { look: 'prose' }),
  Impact: column.badge((row) => IMPACTS[row.impact].label, { tone: (row) => IMPACTS[row.impact].tone }),
}

const DESCRIPTION = 'How trustworthy this benchmark result is, based on simulator coverage and stability.'

type DeckConfidencePanelProps = { confidence: DeckConfidence; contextLabel?: string }

export function DeckConfidencePanel({ confidence, contextLabel }: DeckConfidencePanelProps) {
  const { score, tier, unsupportedCount, fallbackCount, simulationStability, completionRate } = confidence
  const { warnings, unsupportedEffects } = confidence
  // Affects the warning notes only. With the tier `high` the badge is already green, but the notes
  // still use the warning tone and icon; just `very_high` turns them into neutral information.
  const isReliable = tier === 'very_high'
  // The figures use different scales. `simulationStability` is already a percentage and is
  // highlighted below 95, so 94 warns and 95 does not. `completionRate` is a fraction: 0.9 shows
  // as `90%`, and at 1 the tile is left out. One unsupported or fallback effect is enough to
  // highlight its tile.
  return (
    <ReportCard
      title="Deck Confidence"
      icon={ShieldCheckIcon}
      description={contextLabel ? `${DESCRIPTION} · ${contextLabel}` : DESCRIPTION}
      badges={<Badge tone={TIER_TONES[tier]}>{`${score} / 100 · ${confidence.tierLabel}`}</Badge>}
    >
      <div className="grid grid-cols-1 gap-1.5">
        <div className="flex justify-between text-sm">
          <span>Confidence Score</span>
          <b className="font-semibold tabular-nums">{score} / 100</b>
        </div>
        <ProgressBar label="Confidence Score" value={score} />
      </div>
      <Tiles>
        <StatTile label="Coverage" value={`${confidence.coveragePct.toFixed(1)}%`} />
        <StatTile label="Unsupported" value={unsupportedCount} isWarning={unsupportedCount > 0} />
        <StatTile label="Fallback" value={fallbackCount} isWarning={fallbackCount > 0} />
        <StatTile label="Stability" value={`${simulationStability}%`} isWarning={simulationStability < 95} />
        {completionRate < 1 && (
          <StatTile label="Completion" value={`${Math.round(completionRate * 100)}%`} isWarning />
        )}
      </Tiles>
      <ScoreBreakdown {...confidence} />
      {warnings.map((text) => (
        <Note
          key={text}
          tone={isReliable ? 'neutral' : 'warn'}
          icon={isReliable ? InfoIcon : TriangleAlertIcon}
        >
          {text}
        </Note>
      ))}
      {unsupportedEffects.length > 0 ? (
        table(unsupportedEffects, EFFECT_COLUMNS, {
          title: `Unsupported Effects (${unsupportedEffects.length})`,
        })
      ) : (
        <Note>No unsupported effects detected in these decks.</Note>
      )}
    </ReportCard>
  )
}

/**
 * Maps a yes-or-no warning to one fixed look, so the limits stay with the caller and the styling
 * stays here.
 */
function StatTile({
  label,
  value,
  isWarning,
}: {
  label: string
  value: string | number
  isWarning?: boolean
}) {
  // A warning is shown by an icon as well as by colour, so it does not depend on telling the tones
  // apart.
  if (!isWarning) return <MetricCard label={label} value={value} />
  return (
    <MetricCard
      label={label}
      value={value}
      tone="warn"
      icon={TriangleAlertIcon}
      className="bg-warn/8 inset-ring-warn/45"
    />
  )
}

/** Lists the parts of a score. Scores that were saved long ago may have no breakdown. */
function ScoreBreakdown({ score, breakdown = [] }: Partial<DeckConfidence>) {
  // Without this, an absent or empty breakdown would give a block holding nothing but the final
  // score, which the panel already shows above.
  if (breakdown.length === 0) return null
  // The sign comes from `kind` and not from the number: a value of 12 reads `−12` as a penalty and
  // `+12` otherwise.
  const lines = breakdown.map(({ label, value, kind }) => [
    label,
    <Toned key={label} tone={kind === 'penalty' ? 'bad' : 'good'}>
      {kind === 'penalty' ? `−${value}` : `+${value}`}
    </Toned>,
  ])
  // The pairs become an object keyed by label, so labels have to be distinct: of two equal ones,
  // the later would replace the earlier. The final score is added after the spread and closes the
  // list.
  return (
    <Block title="Score Breakdown">
      <Facts facts={{ ...Object.fromEntries(lines), 'Final Score': <b>{score}</b> }} />
    </Block>
  )
}
