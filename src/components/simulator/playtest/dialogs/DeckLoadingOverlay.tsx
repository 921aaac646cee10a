import { CheckIcon, CircleIcon, TriangleAlertIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Spinner } from '@/components/ui/spinner'
import { cn } from '@/lib/base/cn'
import type { PrepStep } from '@/lib/simulator/playtest/state'
import { useDispatch, usePlaytest } from '../playtest-context'
import { Modal, ModalTitle } from './Modal'

const boxClass =
  'flex max-h-dvh w-[min(24rem,92vw)] flex-col items-center gap-2 overflow-y-auto p-5 text-center'

export function DeckLoadingOverlay() {
  const dispatch = useDispatch()
  const error = usePlaytest((state) => state.deckLoadingError)
  const stage = usePlaytest((state) => state.deckLoadingStage)
  const checklist = usePlaytest((state) => state.prepChecklist)

  if (error) {
    const dismiss = () => dispatch({ type: 'dismissDeckLoadError' })
    return (
      <Modal role="alertdialog" className={boxClass} onClose={dismiss}>
        <TriangleAlertIcon aria-hidden className="size-8 text-bad" />
        <ModalTitle>Failed to load deck</ModalTitle>
        <p className="text-ink-soft text-sm">{error}</p>
        <div className="mt-2 flex w-full gap-2.5 *:flex-1">
          <Button variant="main" onClick={() => dispatch({ type: 'retryDeckLoad' })}>
            Retry
          </Button>
          <Button variant="ghost" onClick={dismiss}>
            Close
          </Button>
        </div>
      </Modal>
    )
  }
  return (
    <Modal className={boxClass}>
      <Spinner className="size-8 shrink-0 text-gold" />
      <ModalTitle>{checklist ? 'Preparing Playtest' : (stage ?? 'Loading...')}</ModalTitle>
      <p className="text-ink-soft text-sm">
        {checklist
          ? 'Loading decks, card images, and board state...'
          : 'Please wait — the simulator is working.'}
      </p>
      {checklist && (
        <ol className="mt-1 w-full text-md">
          {checklist.map((step) => (
            <ChecklistRow key={step.id} {...step} />
          ))}
        </ol>
      )}
    </Modal>
  )
}

const ROWS = {
  done: { mark: <CheckIcon aria-hidden className="size-4 text-good" />, look: '' },
  active: { mark: <Spinner className="size-4" />, look: 'bg-warn/12 text-warn' },
  pending: { mark: <CircleIcon aria-hidden className="size-4 opacity-40" />, look: 'text-ink-soft' },
}

function ChecklistRow({ label, status }: PrepStep) {
  return (
    <li className={cn('flex items-center gap-2.5 rounded-sm px-3 py-1.5', ROWS[status].look)}>
      {ROWS[status].mark}
      {label}
      <span className="sr-only">: {status}</span>
    </li>
  )
}
