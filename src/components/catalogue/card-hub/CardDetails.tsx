/*
 * Shows the facts printed on a Pokémon card as a list of labelled details, or nothing if
 * `readPrintedFacts` returns none. `CardDetails` writes out every possible detail without checking
 * whether the card has it, and `Detail` drops the empty ones. That works because each fact is a
 * string or an array, and both have a `length`.
 */
import { ScrollTextIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { EcoSection } from '@/components/catalogue/ecosystem/EcoSection'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import type { HubPokemon } from '@/lib/catalogue/card-hub/pokemon-hub-queries'
import { readPrintedFacts } from '@/lib/catalogue/card-hub/printed-facts'

/**
 * Keeps the line breaks of the printed text. A paragraph without text is still rendered but
 * hidden, so it leaves no gap.
 */
const textClass = 'whitespace-pre-line text-ink-soft empty:hidden'

export function CardDetails({ card }: { card: HubPokemon }) {
  // The names of abilities and attacks and the texts of rules serve as React keys, so each must be
  // unique within its own list.
  const facts = readPrintedFacts(card)
  if (!facts) return null
  return (
    <EcoSection icon={ScrollTextIcon} title="Card Details">
      <Panel asChild className="flex flex-wrap gap-x-2 gap-y-3.5 text-md">
        <dl>
          <Detail term="Evolves From">{facts.evolvesFrom}</Detail>
          <Detail term="Evolves To">{facts.evolvesTo}</Detail>
          <Detail term="Abilities">
            {facts.abilities.map(({ type, name, text }) => (
              <div key={name}>
                <p className="flex items-center gap-2 font-semibold">
                  {type && <Badge tone="violet">{type}</Badge>}
                  {name}
                </p>
                <p className={textClass}>{text}</p>
              </div>
            ))}
          </Detail>
          <Detail term="Attacks">
            {facts.attacks.map(({ name, damage, cost, text }) => (
              <div key={name}>
                <p className="flex justify-between gap-3 font-semibold">
                  {name}
                  <span className="price">{damage}</span>
                </p>
                {cost && <p className="text-ink-faint text-xs">Cost: {cost}</p>}
                <p className={textClass}>{text}</p>
              </div>
            ))}
          </Detail>
          <Detail term="Weakness" isSmall>
            {facts.weakness}
          </Detail>
          <Detail term="Resistance" isSmall>
            {facts.resistance}
          </Detail>
          <Detail term="Retreat" isSmall>
            {facts.retreat}
          </Detail>
          <Detail term="Rules">
            {facts.rules.map((rule) => (
              <p key={rule} className={textClass}>
                {rule}
              </p>
            ))}
          </Detail>
        </dl>
      </Panel>
    </EcoSection>
  )
}

/** A labelled detail. Hidden if the card has none. */
function Detail({
  term,
  isSmall,
  children,
}: {
  term: string
  /**
   * Small details grow to share a line, while the others take the full width.
   */
  isSmall?: boolean
  /**
   * Must be one expression, passed without a wrapper, so that `length` is that of the fact itself.
   * With a second child beside it, React would pass an array of two, and the detail would show
   * even when empty. A `null` or `undefined` child would throw.
   */
  children: string | ReactNode[]
}) {
  // Covers both kinds: a string without characters and an array without entries have a length of
  // 0.
  if (children.length === 0) return null
  return (
    <div className={isSmall ? 'grow rounded-sm bg-ground p-2 text-sm' : 'w-full'}>
      <dt className="mb-0.5 text-ink-faint text-xs">{term}</dt>
      <dd className="grid grid-cols-1 gap-2.5">{children}</dd>
    </div>
  )
}
