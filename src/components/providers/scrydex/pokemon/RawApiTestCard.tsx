/*
 * Sends a hand-made request to the Scrydex API and shows the answer as it came back. A preset or
 * the fields fill one probe object, and nothing is sent until the run button passes that object
 * on. Probe and answer are separate states, so the last answer stays visible while the next probe
 * is being prepared.
 */
import { PlayIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Input } from '@/components/ui/input'
import { Select } from '@/components/ui/select'
import { type Probe, runProbe } from '@/lib/providers/scrydex/pokemon/pokemon-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { ConsoleCard } from '../../ConsoleCard'
import { ResponseBox } from '../../ResponseBox'

/**
 * Also the starting value of the form, so the card can be run without any input. The query text
 * has no leading question mark, and neither has the placeholder of its field.
 */
const CARDS: Probe = { path: '/pokemon/v1/cards', queryText: 'select=id,name', language: 'default' }
const EXPANSIONS: Probe = { path: '/pokemon/v1/expansions', queryText: '', language: 'default' }

/**
 * The keys serve as button labels, and their order here is the order of the buttons. The language
 * variants copy a base probe and replace one field: 'Cards (Japanese)' keeps the path and query of
 * CARDS and sets the language to 'ja'.
 */
const RAW_PRESETS: Record<string, Probe> = {
  'Cards (default)': CARDS,
  'Cards (English)': { ...CARDS, language: 'en' },
  'Cards (Japanese)': { ...CARDS, language: 'ja' },
  'Expansions (default)': EXPANSIONS,
  'Expansions (English)': { ...EXPANSIONS, language: 'en' },
  'Expansions (Japanese)': { ...EXPANSIONS, language: 'ja' },
  'Price History base1-1': {
    path: '/pokemon/v1/cards/base1-1/price_history',
    queryText: 'page=1&page_size=30&days=30',
    language: 'default',
  },
}

export function RawApiTestCard() {
  // Choosing a preset replaces the whole probe, including text typed before. Editing a field makes
  // a copy, which is essential: the state may be one of the preset objects itself, and changing it
  // in place would alter that preset for later clicks. After 'Cards (Japanese)', for example, a
  // new path keeps the language 'ja' and leaves the preset as it was.
  const [probe, setProbe] = useState(CARDS)
  // Undefined until the first answer, which keeps the response box away. Editing the probe doesn't
  // reset it, so the answer shown may belong to an earlier probe than the one in the fields.
  const [answer, setAnswer] = useState<object>()
  const { isPending, mutate } = useConsoleAction(runProbe, { onAnswer: setAnswer })
  return (
    <ConsoleCard
      title="Raw Scrydex API Test"
      note="GET-only diagnostic. Calls Scrydex server-side. API key is never exposed. Nothing is saved."
    >
      <div className="flex flex-wrap gap-2">
        {Object.entries(RAW_PRESETS).map(([label, preset]) => (
          <Button key={label} size="sm" className="px-2.5 font-medium" onClick={() => setProbe(preset)}>
            {label}
          </Button>
        ))}
      </div>
      <div className="grid grid-cols-1 gap-2 min-[22.5rem]:grid-cols-[1fr_auto] md:grid-cols-[1fr_1fr_auto_auto] max-md:[&>input]:col-span-full">
        <Input
          aria-label="Path"
          placeholder="/pokemon/v1/cards"
          value={probe.path}
          onChange={({ target }) => setProbe({ ...probe, path: target.value })}
        />
        <Input
          aria-label="Query"
          placeholder="select=id,name&page_size=1"
          value={probe.queryText}
          onChange={({ target }) => setProbe({ ...probe, queryText: target.value })}
        />
        <Select
          aria-label="Language"
          value={probe.language}
          onChange={({ target }) => setProbe({ ...probe, language: target.value as Probe['language'] })}
        >
          <option value="default">default</option>
          <option value="en">en</option>
          <option value="ja">ja</option>
        </Select>
        <Button
          variant="ghost"
          className="px-3 text-md"
          disabled={!probe.path.trim()}
          busy={isPending}
          onClick={() => mutate(probe)}
        >
          <PlayIcon aria-hidden />
          Run Raw Test
        </Button>
      </div>
      {answer && <ResponseBox answer={answer} />}
    </ConsoleCard>
  )
}
