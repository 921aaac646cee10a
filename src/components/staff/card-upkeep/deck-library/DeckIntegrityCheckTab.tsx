/*
 * Checks a pasted decklist and shows whether it is in order, which card codes are missing and how
 * many lines could not be parsed. The button sends the text to a console action, and the answer is
 * put into state, from which the result box is drawn.
 */
import { ShieldIcon } from 'lucide-react'
import { useState } from 'react'
import { Code } from '@/components/providers/cells'
import { Button } from '@/components/ui/button'
import { Textarea } from '@/components/ui/textarea'
import type { DeckIntegrityReport } from '@/lib/decks/library/deck-integrity'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { checkDeckIntegrity } from '@/lib/staff/card-upkeep/deck-library-queries'

export function DeckIntegrityCheckTab() {
  const [text, setText] = useState('')
  // Undefined until the first answer, which keeps the result box hidden. Editing the text does not
  // clear it, so a shown report belongs to the text that was last checked.
  const [report, setReport] = useState<DeckIntegrityReport>()
  // The answer arrives through this callback. The mutation object itself is used only to start the
  // check and to show that it is running.
  const check = useConsoleAction(checkDeckIntegrity, { onAnswer: setReport })
  return (
    <>
      <Textarea
        aria-label="Deck list"
        placeholder="Paste a decklist to check"
        className="font-mono"
        rows={10}
        value={text}
        onChange={(event) => setText(event.target.value)}
      />
      <Button
        variant="main"
        className="sm:justify-self-start"
        busy={check.isPending}
        disabled={!text.trim()}
        onClick={() => check.mutate(text)}
      >
        <ShieldIcon aria-hidden /> Check integrity
      </Button>
      {report && (
        <div role="status" className="grid gap-1 rounded-sm bg-ground p-3 text-sm">
          <p>
            Status:{' '}
            <b className={report.ok ? 'text-good' : 'text-bad'}>{report.ok ? 'OK' : 'Issues found'}</b>
          </p>
          {report.missingCodes.length > 0 && (
            <p>
              Missing codes: <Code>{report.missingCodes.join(', ')}</Code>
            </p>
          )}
          {report.unparseableKeys.length > 0 && <p>Unparseable lines: {report.unparseableKeys.length}</p>}
        </div>
      )}
    </>
  )
}
