import { lazyOverlay } from '@/components/ui/lazy-part'
import { AddButton, type AddButtonLook } from './AddButton'
import type { OnePiecePrint } from './AddToPortfolioModal'

const Modal = lazyOverlay(() => import('./AddToPortfolioModal'), 'AddToPortfolioModal')

/** Adds one Japanese One Piece print, whose value then follows the shop's price. */
export function AddToPortfolioButton({
  print,
  label = 'Portfolio',
  ...look
}: AddButtonLook & { print: OnePiecePrint }) {
  return (
    <AddButton label={label} cardName={print.cardName || print.cardCode} {...look}>
      {(onClose) => <Modal print={print} onClose={onClose} />}
    </AddButton>
  )
}
