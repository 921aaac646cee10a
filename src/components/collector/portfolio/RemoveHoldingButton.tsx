/*
 * Removes a holding after the user has confirmed it, from whichever of the two lists it belongs
 * to.
 */
import { Trash2Icon } from 'lucide-react'
import { IconButton } from '@/components/ui/icon-button'
import { usePortfolioChange } from '@/lib/collector/portfolio/portfolio-queries'
import { removeHolding } from '@/lib/portfolio.functions'
import { removeMultiHolding } from '@/lib/portfolio-multi.functions'

/**
 * The keys are also the names of the lists that `usePortfolioChange` takes. One `list` prop
 * therefore picks both the server function and the list, and they can't disagree.
 */
const REMOVE_FROM = { 'portfolio-summary': removeHolding, 'portfolio-multi': removeMultiHolding }

type RemoveHoldingButtonProps = { id: string; name: string; list: keyof typeof REMOVE_FROM }

export function RemoveHoldingButton({ id, name, list }: RemoveHoldingButtonProps) {
  const removal = usePortfolioChange({
    list,
    write: () => REMOVE_FROM[list]({ data: { id } }),
    success: 'Removed from Portfolio',
    failure: 'Failed to remove',
  })

  function remove() {
    // Cancelling the prompt leaves the holding untouched.
    if (window.confirm('Remove this holding from your portfolio?')) removal.mutate()
  }

  return (
    <IconButton label={`Remove ${name}`} onClick={remove}>
      <Trash2Icon />
    </IconButton>
  )
}
