import { Badge } from '@/components/ui/badge'
import { Chip } from '@/components/ui/chip'

type GameChipProps = { label: string; isChosen: boolean; isActive: boolean; onClick: () => void }

/**
 * The chip of a game. It stays clickable if the tool doesn't support the game, so that clicking it can show a
 * message.
 */
export function GameChip({ label, isChosen, isActive, onClick }: GameChipProps) {
  return (
    <Chip
      selected={isActive && isChosen}
      aria-disabled={!isActive || undefined}
      className={isActive ? undefined : 'pr-1.5 text-ink-faint'}
      onClick={onClick}
    >
      {label}
      {!isActive && <Badge tone="warn">Soon</Badge>}
    </Chip>
  )
}
