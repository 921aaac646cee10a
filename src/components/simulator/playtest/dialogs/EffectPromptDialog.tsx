/*
 * Shows the effect prompt at the head of the queue, with its card text and one button for each
 * option. The dialog has no state of its own: a click sends the option's id, and the next prompt
 * appears once the store has moved it to index 0. Closing the dialog counts as an answer too, with
 * the id `dismiss`.
 */
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { DialogBody, DialogFooter } from '@/components/ui/dialog'
import { useDispatch, usePlaytest } from '../playtest-context'
import { BoardDialog } from './BoardDialog'

/**
 * Maps an option's tone to a button variant, so `destructive` is drawn as `danger`. `as const`
 * keeps the values as literal types, which the button's `variant` needs.
 */
const VARIANTS = { primary: 'main', default: 'ghost', destructive: 'danger' } as const

export function EffectPromptDialog() {
  const dispatch = useDispatch()
  // An empty queue gives undefined, and so no dialog. The command carries the option's id but not
  // the prompt's, so the store has to apply it to this same head entry.
  const prompt = usePlaytest((state) => state.effectPromptQueue[0])
  if (!prompt) return null
  return (
    <BoardDialog
      title={
        <span className="flex items-center justify-between gap-3">
          {prompt.title}
          <Badge tone={prompt.side === 'player' ? 'gold' : 'bad'} className="shrink-0 font-sans uppercase">
            {prompt.side === 'player' ? 'You' : 'Enemy'}
          </Badge>
        </span>
      }
      description={<b className="font-semibold text-ink">{prompt.cardName}</b>}
      onClose={() => dispatch({ type: 'handleEffectPromptAction', id: 'dismiss' })}
    >
      <DialogBody className="gap-2">
        <p className="max-h-48 overflow-y-auto whitespace-pre-line rounded-md border border-line bg-surface p-3 text-md">
          {prompt.effectText || <i>No card text on file — resolve based on the printed card.</i>}
        </p>
        <p className="text-ink-soft text-xs italic">Holvane detected an effect. Resolve manually.</p>
      </DialogBody>
      <DialogFooter className="short:flex-row flex-col">
        {prompt.options.map(({ id, label, tone }) => (
          <Button
            key={id}
            variant={VARIANTS[tone]}
            onClick={() => dispatch({ type: 'handleEffectPromptAction', id })}
          >
            {label}
          </Button>
        ))}
      </DialogFooter>
    </BoardDialog>
  )
}
