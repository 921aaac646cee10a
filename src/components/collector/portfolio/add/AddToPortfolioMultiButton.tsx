import { lazyOverlay } from '@/components/ui/lazy-part'
import { AddButton, type AddButtonLook } from './AddButton'
import type { PortfolioCard } from './AddToPortfolioMultiModal'

const Modal = lazyOverlay(() => import('./AddToPortfolioMultiModal'), 'AddToPortfolioMultiModal')

/** Adds a raw card or a slab. Its price is saved with the holding. */
export function AddToPortfolioMultiButton({
  card,
  label = 'Add to Portfolio',
  ...look
}: AddButtonLook & { card: PortfolioCard }) {
  return (
    <AddButton label={label} cardName={card.cardName} {...look}>
      {(onClose) => <Modal card={card} onClose={onClose} />}
    </AddButton>
  )
}
