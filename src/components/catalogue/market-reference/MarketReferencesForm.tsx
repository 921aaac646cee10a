/*
 * Lets a seller enter links and a note that support a price. The component is fully controlled: it
 * draws the record it is given, and each edit goes back to the parent as a new record, which
 * returns as the next value. The title is computed from the same record, so its count follows the
 * typing.
 */
import { Link2Icon } from 'lucide-react'
import { Collapsible } from '@/components/ui/collapsible'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Textarea } from '@/components/ui/textarea'
import {
  countReferences,
  MAX_REFERENCE_NOTE,
  REF_FIELDS,
  REFERENCE_NOTICE,
  type ReferenceLinks,
} from '@/lib/catalogue/market-reference/reference-links'

type MarketReferencesFormProps = {
  /**
   * The parent owns this record. The inputs keep no copy, so if onChange doesn't store the new
   * value, the typed text doesn't stay.
   */
  value: ReferenceLinks
  /** Called with the whole record at every keystroke. */
  onChange: (value: ReferenceLinks) => void
  defaultOpen?: boolean
}

/** A seller's own evidence for the price of a listing. */
export function MarketReferencesForm({ value, onChange, defaultOpen = false }: MarketReferencesFormProps) {
  // Each handler spreads the current record and replaces one key, since the parent gets a complete
  // record and would otherwise lose the other fields.
  return (
    <Collapsible open={defaultOpen} title={<Title count={countReferences(value)} />}>
      <div className="flex flex-col gap-4 pt-2">
        {REF_FIELDS.map(({ key, label, placeholder }) => (
          <Field key={key} label={label}>
            <Input
              type="url"
              placeholder={placeholder}
              value={value[key]}
              onChange={(event) => onChange({ ...value, [key]: event.target.value })}
            />
          </Field>
        ))}
        <Field label="Custom reference note">
          <Textarea
            rows={2}
            maxLength={MAX_REFERENCE_NOTE}
            placeholder="e.g. comparable listings, average market price observed…"
            value={value.ref_custom_note}
            onChange={(event) => onChange({ ...value, ref_custom_note: event.target.value })}
          />
        </Field>
        <p className="text-ink-faint text-sm">{REFERENCE_NOTICE}</p>
      </div>
    </Collapsible>
  )
}

function Title({ count }: { count: number }) {
  // A count of 0 gives the invitation, 1 gives "1 reference added" and 2 gives "2 references
  // added".
  const summary =
    count === 0
      ? 'Add external links for buyer reference'
      : `${count} ${count === 1 ? 'reference' : 'references'} added`
  return (
    <span className="flex items-center gap-3 py-1">
      <Link2Icon aria-hidden className="size-5 shrink-0 text-ink-soft" />
      <span className="min-w-0">
        Market References <span className="font-normal text-ink-faint text-sm">(Optional)</span>
        <span className="block font-normal text-ink-soft text-sm">{summary}</span>
      </span>
    </span>
  )
}
