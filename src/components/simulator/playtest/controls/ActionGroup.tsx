/*
 * Renders one labelled group of controls as a two-column grid of buttons, with an optional note
 * below. `empty:hidden` drops the grid when there are no controls, so no blank gap remains.
 */
import type { ControlGroup } from '@/lib/simulator/playtest/controls/control'
import { Caption } from './Caption'
import { ControlButtons } from './ControlButtons'

export function ActionGroup({ label, controls, note, onDone }: ControlGroup & { onDone?: () => void }) {
  return (
    <section aria-label={label} className="flex flex-col gap-1.5">
      <Caption>{label}</Caption>
      <div className="grid grid-cols-2 gap-2 empty:hidden">
        <ControlButtons controls={controls} onDone={onDone} className="h-11 short:h-9 px-1.5" />
      </div>
      {note && <p className="text-ink-soft text-xs italic">{note}</p>}
    </section>
  )
}
