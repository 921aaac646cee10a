/*
 * Runs a lookup check for one typed card code and lists a row with a verdict for each system that
 * the check reports on. The text lives in local state, submitting the form hands it to a mutation,
 * and the table is drawn from the mutation's data.
 */
import { useMutation } from '@tanstack/react-query'
import { useState } from 'react'
import { CardTable } from '@/components/providers/CardTable'
import type { Column } from '@/components/providers/ColumnTable'
import { Button } from '@/components/ui/button'
import { Input } from '@/components/ui/input'
import { type DiagnosticRow, diagnoseLookup } from '@/lib/staff/card-upkeep/lookup-diagnostic'
import { Verdict } from './parts'

const COLUMNS: Column<DiagnosticRow>[] = [
  { title: 'System', cell: (row) => row.system },
  { title: 'Status', cell: ({ ok }) => <Verdict ok={ok}>{ok ? 'OK' : 'Fail'}</Verdict> },
  { title: 'Detail', kind: 'prose', cell: (row) => row.detail },
]

export function LookupDiagnosticTab() {
  const [code, setCode] = useState('')
  // A mutation and not a query, because the check should run on submit and not while typing.
  // Starting a new run clears the previous data, so the old table disappears until the new answer
  // arrives.
  const diagnosis = useMutation({ mutationFn: diagnoseLookup })
  return (
    <>
      <form
        className="flex flex-wrap gap-2"
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and reload the page, losing the
          // typed code and the result.
          event.preventDefault()
          // The code is passed as typed; the trimmed value only decides whether the button is
          // enabled.
          diagnosis.mutate(code)
        }}
      >
        <Input
          aria-label="Card code"
          placeholder="e.g. ST29-009"
          className="w-36 grow font-mono"
          autoComplete="off"
          value={code}
          onChange={(event) => setCode(event.target.value)}
        />
        <Button
          type="submit"
          variant="ghost"
          disabled={!code.trim()}
          busy={diagnosis.isPending}
          busyLabel="Checking…"
        >
          Run Diagnostic
        </Button>
      </form>
      <p className="text-ink-soft text-sm">
        Verifies a card resolves consistently across every Holvane system.
      </p>
      {diagnosis.data && (
        <CardTable label="Diagnosis" columns={COLUMNS} rows={diagnosis.data} keyOf={(row) => row.system} />
      )}
    </>
  )
}
