import { Trash2Icon } from 'lucide-react'
import { IconButton } from '@/components/ui/icon-button'
import { usePortfolioChange } from '@/lib/collector/portfolio/portfolio-queries'
import { removeHolding } from '@/lib/portfolio.functions'
import { removeMultiHolding } from '@/lib/portfolio-multi.functions'

const REMOVE_FROM = { 'portfolio-summary': removeHolding, 'portfolio-multi': removeMultiHolding }

export function RemoveHoldingButton({ id, list }: { id: string; list: keyof typeof REMOVE_FROM }) {
  const removal = usePortfolioChange({
    list,
    write: () => REMOVE_FROM[list]({ data: { id } }),
    success: 'Removed from Portfolio',
    failure: 'Failed to remove',
  })

  function remove() {
    if (window.confirm('Remove this holding from your portfolio?')) removal.mutate()
  }

  return (
    <IconButton label="Remove" onClick={remove}>
      <Trash2Icon />
    </IconButton>
  )
}
