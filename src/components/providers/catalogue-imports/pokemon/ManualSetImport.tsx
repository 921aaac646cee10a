/*
 * A form for adding a Japanese set by hand, with its details in single inputs and its cards as
 * optional JSON. The parent owns the form's values: every edit hands it a complete new form, and
 * submitting sends the current one to the import action. The set id and name are required, and the
 * submit button stays disabled until both are filled in.
 */
import { DownloadIcon } from 'lucide-react'
import { Code } from '@/components/providers/cells'
import { Button } from '@/components/ui/button'
import { Collapsible } from '@/components/ui/collapsible'
import { Input } from '@/components/ui/input'
import { Textarea } from '@/components/ui/textarea'
import {
  EMPTY_MANUAL_SET,
  type ManualSetForm,
} from '@/lib/providers/catalogue-imports/pokemon/manual-set-form'
import { importManualSet } from '@/lib/providers/catalogue-imports/pokemon/pokemon-catalogue-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'

/**
 * The single-line inputs in their order on screen. The first element is a key of the form, which
 * both reads the value and writes the change, so a misspelt key fails the type check. The cards
 * JSON is missing here because it gets a text area.
 */
const INPUTS: [name: keyof ManualSetForm, label: string, placeholder: string][] = [
  ['setId', 'Set id', 'set_id (e.g. M2a)'],
  ['setName', 'Set name', 'set_name (e.g. MEGA Dream ex)'],
  ['series', 'Series', 'series (optional)'],
  ['releaseDate', 'Release date', 'release_date (YYYY-MM-DD, optional)'],
  ['sourceUrl', 'Source address', 'source_url (optional)'],
]

/**
 * Shown only as a placeholder, so it is never submitted.
 */
const EXAMPLE = '[{"id":"M2a-001","name":"ナゾノクサ","number":"001","image":"https://example.com/001.jpg"}]'

/**
 * The parent replaces its form with what onChange gets, so each call has to pass all fields and
 * not just the edited one.
 */
type ManualSetImportProps = { form: ManualSetForm; onChange: (form: ManualSetForm) => void }

export function ManualSetImport({ form, onChange }: ManualSetImportProps) {
  // Emptying goes through onChange as well, since this component holds no copy of the values.
  const manualImport = useConsoleAction(importManualSet, { onAnswer: () => onChange(EMPTY_MANUAL_SET) })
  return (
    <Collapsible title="Manual JP Set Import">
      <form
        className="grid grid-cols-1 gap-2 sm:grid-cols-2"
        onSubmit={(event) => {
          // Without this, the browser would submit the form itself and reload the page, losing the
          // state.
          event.preventDefault()
          // The cards JSON goes along as the typed text and isn't parsed here.
          manualImport.mutate(form)
        }}
      >
        <p className="col-span-full text-ink-soft text-sm">
          Use when TCGdex is missing a set. Stored with <Code>source = manual_jp</Code> and prefixed{' '}
          <Code>{'jp-{setId}'}</Code>. Cards JSON is an optional array of{' '}
          <Code>{'{ id, name, number?, rarity?, image? }'}</Code>.
        </p>
        {INPUTS.map(([name, label, placeholder]) => (
          <Input
            key={name}
            aria-label={label}
            placeholder={placeholder}
            className={name === 'sourceUrl' ? 'col-span-full' : undefined}
            value={form[name]}
            onChange={(event) => onChange({ ...form, [name]: event.target.value })}
          />
        ))}
        <Textarea
          aria-label="Cards JSON"
          placeholder={`cards JSON (optional): ${EXAMPLE}`}
          className="col-span-full font-mono"
          value={form.cardsJson}
          onChange={(event) => onChange({ ...form, cardsJson: event.target.value })}
        />
        <Button
          type="submit"
          variant="ghost"
          busy={manualImport.isPending}
          busyLabel="Importing…"
          disabled={!form.setId || !form.setName}
        >
          <DownloadIcon aria-hidden /> Import Manual JP Set
        </Button>
      </form>
    </Collapsible>
  )
}
