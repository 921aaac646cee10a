/*
 * Shows where the cards of a scan ended up: automated, manual, excluded or, under a collapsed
 * part, the technical leftovers. AccountingSection first checks that the scan has accounting data,
 * then compares the sum of the buckets with the number of available cards and renders the groups.
 * AccountingGroup draws one group of tiles, and Formula explains the coverage percentage using the
 * scan's own numbers. Counts and percentage come from the shared accounting helpers, so this code
 * formats them but does not define how they are weighted.
 */
import { Block, NoReportYet, Note } from '@/components/audits/frame/blocks'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { Badge } from '@/components/ui/badge'
import { Collapsible } from '@/components/ui/collapsible'
import { coveragePctOf, SCAN_BUCKETS, sumCounts } from '@/lib/audits/effect-coverage/accounting'
import { STATUS_COLOR } from '@/lib/audits/effect-coverage/automation-status'
import type { ScanAccounting } from '@/lib/audits/effect-coverage/scan-schema'
import type { ShownScan } from '@/lib/audits/effect-coverage/shown-scan'
import { column } from '@/lib/audits/frame/column'
import type { Tone } from '@/lib/audits/frame/tone'

/** Shows how many of the source's cards the scan classified as automated, manual or excluded. */
export function AccountingSection({ scan }: { scan: ShownScan }) {
  const { accounting, totalAvailable } = scan
  // A scan can lack accounting, and the code below reads its fields directly, so this return has
  // to come first.
  if (!accounting) {
    return (
      <NoReportYet>
        Card accounting is not available for this scan (run a new scan to populate it).
      </NoReportYet>
    )
  }
  const sum = sumCounts(accounting)
  // The scan's own isReconciled flag picks the badge; the sum is computed just to be printed. A
  // match reads like "Reconciled · 2,400 = 2,400", while a mismatch also gives the scanned count,
  // which helps to tell missing cards from miscounted ones.
  const verdict = scan.isReconciled ? (
    <Badge tone="good">{`Reconciled · ${sum.toLocaleString()} = ${totalAvailable.toLocaleString()}`}</Badge>
  ) : (
    <Badge tone="bad">{`Mismatch: sum ${sum} ≠ available ${totalAvailable} (scanned: ${scan.cards_scanned})`}</Badge>
  )
  // Smart Auto and Supported Keyword are optional in the accounting, so they fall back to 0;
  // calling toLocaleString on undefined would throw. Parse Failure turns red from the first
  // failure, while a count of 0 stays neutral.
  return (
    <ReportCard
      title="Card Accounting"
      badges={verdict}
      description={`Total cards ${accounting.total.toLocaleString()}`}
    >
      <AccountingGroup
        title="Automated"
        buckets={[
          ['Fully Automated', accounting.fully_automated, STATUS_COLOR.fully],
          ['Partial', accounting.partial, STATUS_COLOR.partial],
          ['Smart Auto', accounting.smart_auto ?? 0, STATUS_COLOR.smart],
          ['Supported Keyword', accounting.supported_keyword ?? 0, STATUS_COLOR.supported_keyword],
        ]}
      />
      <AccountingGroup
        title="Manual"
        buckets={[
          ['Choice Required', accounting.choice_required, STATUS_COLOR.manual],
          ['Unsupported', accounting.unsupported, STATUS_COLOR.unsupported],
        ]}
      />
      <AccountingGroup
        title="Excluded"
        buckets={[
          ['Duplicate Print', accounting.duplicate_print, 'info'],
          ['Vanilla Character', accounting.vanilla_character],
          ['Leader Only', accounting.leader_only],
        ]}
      />
      <Collapsible title="Show Technical Details" className="-my-2 text-md">
        <AccountingGroup
          buckets={[
            ['No Effect Text', accounting.no_effect_text],
            ['Filtered Out', accounting.filtered_out, 'warn'],
            ['Parse Failure', accounting.parse_failure, accounting.parse_failure > 0 ? 'bad' : undefined],
          ]}
        />
      </Collapsible>
      <Formula accounting={accounting} />
      {accounting.topNotScannedReasons.length > 0 &&
        table(
          accounting.topNotScannedReasons,
          { Count: column.badge('count'), Reason: column.prose('reason') },
          { title: 'Top reasons cards were not scanned', cap: 50 },
        )}
    </ReportCard>
  )
}

/**
 * The tone may be left out, which gives a tile without a status colour.
 */
type Bucket = [label: string, count: number, tone?: Tone]

/**
 * The label is also the React key, so labels must differ within one group. Counts of 0 still get a
 * tile, which keeps the layout the same from scan to scan.
 */
function AccountingGroup({ title, buckets }: { title?: string; buckets: Bucket[] }) {
  return (
    <Block title={title}>
      <Tiles>
        {buckets.map(([label, count, tone]) => (
          <MetricCard key={label} label={label} value={count.toLocaleString()} tone={tone} />
        ))}
      </Tiles>
    </Block>
  )
}

/**
 * Prints the coverage rule and then the same rule with this scan's counts. As written there, 100
 * full, 40 partial, 20 smart, 10 keyword, 20 choice and 10 unsupported give (100 + 20 + 15 + 10) ÷
 * 200 = 72.5%. The weights appear as plain text, so they must be edited by hand if coveragePctOf
 * changes.
 */
function Formula({ accounting }: { accounting: ScanAccounting }) {
  const { fully_automated, partial, smart_auto = 0, supported_keyword = 0 } = accounting
  // Passing SCAN_BUCKETS limits the sum to the buckets that count towards coverage; it is the
  // denominator printed below, unlike the unrestricted sum used for the badge.
  const scored = sumCounts(accounting, SCAN_BUCKETS)
  return (
    <div className="rounded-sm bg-ground p-3">
      <Block title="How Coverage % is calculated">
        <code className="text-ink-soft text-xs">
          coverage = (fully_automated + partial × 0.5 + smart_auto × 0.75 + supported_keyword) ÷ (fully +
          partial + smart + supported_keyword + choice + unsupported)
        </code>
        <Note>
          Smart Auto is weighted at 0.75 — better than a manual prompt, but not as honest as a fully
          deterministic resolution, since it only collapses to automatic when the runtime board leaves a
          single legal target. Supported Keyword is weighted at 1.0 — the keyword engine fully resolves these
          cards with no parser intervention. Excluded from denominator: Leader Only, Vanilla Character, No
          Effect Text, Duplicate Print, Filtered Out, Parse Failure.
        </Note>
        <code className="text-xs">
          {`Current: (${fully_automated} + ${partial} × 0.5 + ${smart_auto} × 0.75 + ${supported_keyword}) ÷ ${scored} = `}
          <b>{coveragePctOf(accounting)}%</b>
        </code>
      </Block>
    </div>
  )
}
