/*
 * Edits the settings of a batch sync without keeping any state. Each control reports a complete
 * new form to the parent, which has to pass it back for the change to appear. The chosen kind
 * decides which card limits are offered and whether the note on prices is shown.
 */
import { Checkbox } from '@/components/ui/checkbox'
import { Select } from '@/components/ui/select'
import type { BatchEstimateInput } from '@/lib/providers/scrydex/input-schemas'

/**
 * Unlike the card limit, a count outside this list gets no option of its own, so maxExpansions
 * should start as one of these.
 */
const EXPANSION_COUNTS = [1, 2, 3, 5, 10]
/**
 * With kind cards and a limit of 200, switching to prices offers 5, 10, 25, 50, 100 and 200. A
 * limit of 25 is in both lists, and the Set below keeps it from appearing twice. The numeric
 * comparison matters, because the default sort compares text and would put 100 before 25.
 */
const CARD_LIMITS = { cards: [25, 50, 100, 200], prices: [5, 10, 25, 50, 100] }

type BatchFormProps = { form: BatchEstimateInput; onChange: (form: BatchEstimateInput) => void }

export function BatchForm({ form, onChange }: BatchFormProps) {
  // Copies the form and overrides only the given part, so the parent's object is never changed and
  // the other settings survive, including the card limit when the kind changes.
  const change = (part: Partial<BatchEstimateInput>) => onChange({ ...form, ...part })
  // The limit stays when the kind changes, so the select must contain it even if the new kind doesn't offer
  // it.
  const cardLimits = [...new Set([...CARD_LIMITS[form.kind], form.cardLimitPerExpansion])].sort(
    (a, b) => a - b,
  )
  // Selects deliver strings, so both counts are converted to numbers before they enter the form.
  // "All languages" has an empty value, which is stored as undefined and turned back into an empty
  // string for display. The casts for kind and order hold only as long as the option values match
  // the form's types.
  return (
    <div className="grid grid-cols-1 gap-2 sm:grid-cols-3">
      <Select
        aria-label="Kind"
        className="sm:col-span-2"
        value={form.kind}
        onChange={({ target }) => change({ kind: target.value as typeof form.kind })}
      >
        <option value="cards">Sync missing cards</option>
        <option value="prices">Sync current raw/graded prices</option>
      </Select>
      <Select
        aria-label="Language"
        value={form.language ?? ''}
        onChange={({ target }) => change({ language: target.value || undefined })}
      >
        <option value="">All languages</option>
        <option value="en">en</option>
        <option value="ja">ja</option>
      </Select>
      <Select
        aria-label="Expansions per run"
        value={form.maxExpansions}
        onChange={({ target }) => change({ maxExpansions: Number(target.value) })}
      >
        {EXPANSION_COUNTS.map((count) => (
          <option key={count} value={count}>
            {count} expansions / run
          </option>
        ))}
      </Select>
      <Select
        aria-label="Cards per expansion"
        value={form.cardLimitPerExpansion}
        onChange={({ target }) => change({ cardLimitPerExpansion: Number(target.value) })}
      >
        {cardLimits.map((limit) => (
          <option key={limit} value={limit}>
            {limit} cards / expansion
          </option>
        ))}
      </Select>
      <Select
        aria-label="Order"
        value={form.order}
        onChange={({ target }) => change({ order: target.value as typeof form.order })}
      >
        <option value="newest">Newest first</option>
        <option value="oldest">Oldest first</option>
      </Select>
      {form.kind === 'prices' && (
        <p className="col-span-full text-ink-soft text-sm">
          Syncs current raw/graded market references only. Does not sync price history.
        </p>
      )}
      <Checkbox
        className="col-span-full"
        label="Include Pokémon TCG Pocket (digital, excluded by default)"
        checked={form.includePocket}
        onChange={({ target }) => change({ includePocket: target.checked })}
      />
    </div>
  )
}
