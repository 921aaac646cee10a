/*
 * Sends sample GET requests for Lorcana through one shared action and prints the latest answer.
 * Three buttons have fixed requests, while a fourth also needs the typed expansion id. Every
 * button calls the same mutation, so they tell themselves apart by the endpoint in its variables.
 */
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Input } from '@/components/ui/input'
import { sampleLorcana } from '@/lib/providers/scrydex/paged-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { ConsoleCard } from '../../ConsoleCard'
import { ResponseBox } from '../../ResponseBox'

/**
 * Each pair is a button's label and the endpoint key sent for it. The const assertion keeps the
 * keys as literal types rather than plain strings.
 */
const FIXED_REQUESTS = [
  ['GET /expansions', 'expansions'],
  ['GET /cards', 'cards'],
  ['GET /cards?include=prices', 'cards_with_prices'],
] as const

export function LorcanaRawTest() {
  const [expansionId, setExpansionId] = useState('')
  // Undefined until the first answer arrives, which keeps the response box hidden; a later answer
  // replaces it.
  const [answer, setAnswer] = useState<object>()
  // The variables are read only after isPending, because they are undefined before the first call.
  const sample = useConsoleAction(sampleLorcana, { onAnswer: setAnswer })
  return (
    <ConsoleCard title="Raw API test (GET only)" note="API key is never exposed; calls are server-side.">
      <div className="flex flex-wrap gap-2">
        {FIXED_REQUESTS.map(([label, endpoint]) => (
          <Button
            key={endpoint}
            size="sm"
            busy={sample.isPending && sample.variables.endpoint === endpoint}
            onClick={() => sample.mutate({ endpoint })}
          >
            {label}
          </Button>
        ))}
      </div>
      <div className="grid gap-2 sm:flex">
        <Input
          aria-label="Expansion id"
          placeholder="Expansion id"
          value={expansionId}
          onChange={({ target }) => setExpansionId(target.value)}
        />
        <Button
          disabled={!expansionId}
          busy={sample.isPending && sample.variables.endpoint === 'expansion_cards'}
          onClick={() => sample.mutate({ endpoint: 'expansion_cards', expansionId })}
        >
          GET expansion cards
        </Button>
      </div>
      {answer && <ResponseBox answer={answer} />}
    </ConsoleCard>
  )
}
