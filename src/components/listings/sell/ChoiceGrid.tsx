import type { Choice } from '@/data/marketplace'

type ChoiceGridProps = {
  label: string
  choices: readonly Choice[]
  value: string
  onPick: (value: string) => void
}

/** The only question of a step, which the seller answers with a single tap. */
export function ChoiceGrid({ label, choices, value, onPick }: ChoiceGridProps) {
  return (
    <fieldset aria-label={label} className="grid grid-cols-2 gap-2.5">
      {choices.map((choice) => (
        <button
          key={choice.value}
          type="button"
          aria-pressed={choice.value === value}
          onClick={() => onPick(choice.value)}
          className="min-h-16 rounded-md border border-line bg-surface px-3 py-2.5 font-semibold transition-[background-color,border-color] duration-150 hover:border-ink-faint aria-pressed:border-gold aria-pressed:bg-gold/10 aria-pressed:text-gold-light"
        >
          {choice.label}
        </button>
      ))}
    </fieldset>
  )
}
