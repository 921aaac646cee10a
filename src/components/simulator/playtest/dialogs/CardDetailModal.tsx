import { XIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { IconButton } from '@/components/ui/icon-button'
import type { NormalizedCard } from '@/lib/dozad-cards'
import { findCardByUid } from '@/lib/simulator/playtest/selectors'
import { tintOf } from '../cards/card-colors'
import { useCardArt } from '../cards/use-card-art'
import { Caption } from '../controls/Caption'
import { useDispatch, usePlaytest } from '../playtest-context'
import { Modal, ModalTitle } from './Modal'

export function CardDetailModal({ uid }: { uid: string }) {
  const dispatch = useDispatch()
  const found = usePlaytest((state) => findCardByUid(state, uid))
  const card = found?.lookup?.card
  const status = found?.lookup?.status
  const colors = card?.color?.split('/').map((color) => <Badge key={color}>{color.trim()}</Badge>)
  const close = () => dispatch({ type: 'setView', cardDetailUid: null })
  return (
    <Modal
      onClose={close}
      // The finger whose long press opened this dialog may still be down, anywhere on the screen
      onInteractOutside={(event) => event.preventDefault()}
      className="flex max-h-[94dvh] w-[min(960px,96vw)] flex-col overflow-hidden landscape:flex-row short:top-10 short:max-h-[calc(100dvh-2.75rem)]"
    >
      <IconButton label="Close" onClick={close} className="absolute top-2 right-2 rounded-full bg-ground/80">
        <XIcon />
      </IconButton>
      <div className="grid shrink-0 place-items-center bg-ground p-4 short:p-2 landscape:w-[42%]">
        <Art card={card} fallbackName={found?.name} />
      </div>
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard must be able to scroll it */}
      <div tabIndex={0} className="flex min-w-0 grow flex-col gap-3 overflow-y-auto p-4 -outline-offset-2">
        <header className="pr-10">
          <Caption>{card?.cardCode || '—'}</Caption>
          <ModalTitle className="font-bold text-xl">{card?.name || found?.name || 'Unknown Card'}</ModalTitle>
          {card?.family && <p className="text-ink-soft text-sm">{card.family}</p>}
        </header>
        <dl className="grid grid-cols-2 gap-1.5 sm:grid-cols-3">
          <Stat label="Cost" value={card?.cost} />
          <Stat label="Power" value={card?.power} />
          <Stat label="Counter" value={card?.counter} />
          <Stat label="Type" value={card?.type} />
          <Stat label="Rarity" value={card?.rarity} />
          <Stat label="Color" value={card?.color ? colors : null} />
        </dl>
        <section>
          <Caption>Effect</Caption>
          <p className="mt-1 whitespace-pre-wrap rounded-sm bg-surface p-3 text-md">
            {card?.effect?.trim() ? card.effect : '—'}
          </p>
        </section>
        {status && status !== 'matched' && <p className="text-warn text-xs">Lookup status: {status}</p>}
      </div>
    </Modal>
  )
}

function Art({ card, fallbackName }: { card: NormalizedCard | undefined; fallbackName: string | undefined }) {
  const art = useCardArt(card)
  if (art.src) {
    return (
      <img
        {...art}
        alt={card?.name || fallbackName || 'Card'}
        draggable={false}
        className="max-h-[40dvh] select-none rounded-md landscape:max-h-[80dvh]"
      />
    )
  }
  return (
    <div
      className="grid h-63 w-45 select-none place-content-center rounded-md border border-line text-center"
      style={{ background: tintOf(card?.color) }}
    >
      <p className="price text-lg">{card?.cardCode || fallbackName || 'Unknown'}</p>
      <p className="text-ink/85 text-xs">Art Unavailable</p>
    </div>
  )
}

function Stat({ label, value }: { label: string; value: ReactNode }) {
  return (
    <div className="rounded-sm bg-surface px-2.5 py-1">
      <dt className="text-2xs text-ink-soft">{label}</dt>
      <dd className="wrap-anywhere flex flex-wrap gap-1 font-semibold text-md">{value ?? '—'}</dd>
    </div>
  )
}
