/*
 * A light dialog for the card that the user has selected, with the card at a readable size and the
 * actions for it. The selection holds just a uid, a side and a source, and the card is read from
 * the board at each render. Source and side decide which buttons appear, and the turn decides
 * which of them are enabled. Game actions go through `act`, which closes the sheet before it
 * dispatches.
 */
import { CoinsIcon, EyeIcon, type LucideIcon, PlayIcon, SparklesIcon, SwordsIcon, XIcon } from 'lucide-react'
import { Button, type ButtonProps } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'
import { cardsIn } from '@/lib/simulator/engine/board'
import type { Command } from '@/lib/simulator/playtest/commands/command'
import { CardFace } from '../cards/CardFace'
import { Caption } from '../controls/Caption'
import { Modal, ModalTitle } from '../dialogs/Modal'
import { useDispatch, useLookup, usePlaytest } from '../playtest-context'
import { type Selection, SIDE_EDGES } from './selection'

const SOURCES = { hand: 'Hand', leader: 'Leader', character: 'Character' }

export function ActionSheet({ selection, onClose }: { selection: Selection; onClose: () => void }) {
  const { uid, side, source } = selection
  const dispatch = useDispatch()
  // Searches only the zone that the selection names. Once the card has left it, for example from
  // the hand to the field, nothing is found and the sheet renders nothing, even if the parent
  // still holds the selection.
  const card = usePlaytest(({ boards }) =>
    cardsIn(boards[side], source).find((candidate) => candidate.uid === uid),
  )
  const isPlayerTurn = usePlaytest((state) => state.turnOwner === 'player')
  // Runs before the check for a missing card, since hooks can't come after a return. That is why
  // the name may be undefined here.
  const lookup = useLookup(card?.name)
  if (!card) return null
  const isOnField = source !== 'hand'
  // True for the player's leader and characters. They get two more buttons, so their effect text
  // is cut to 2 lines instead of 6 to keep the sheet low.
  const isOwnFighter = isOnField && side === 'player'

  // Returns a handler, so calling `act` during render dispatches nothing until the click. The
  // sheet closes first and is out of the way of whatever the command shows. View Details doesn't
  // use it, and so leaves the sheet open.
  const act = (command: Command) => () => {
    onClose()
    dispatch(command)
  }

  return (
    <Modal isLight onClose={onClose} className="flex w-fit items-center gap-4 p-3">
      <CardFace
        name={card.name}
        lookup={lookup}
        figures={['cost', 'power']}
        className={cn('aspect-[0.72] h-[min(68dvh,420px)] shrink-0 rounded-md', SIDE_EDGES[side])}
      />
      <div className="flex w-52 flex-col gap-2">
        <header>
          <Caption>{SOURCES[source]}</Caption>
          <ModalTitle className="truncate text-nowrap">{lookup?.card?.name || card.name}</ModalTitle>
          {/* Art of this size can't be read. The card's text gets the space that the buttons leave. */}
          <p className={cn('mt-1 text-ink-soft text-xs', isOwnFighter ? 'line-clamp-2' : 'line-clamp-6')}>
            {lookup?.card?.effect}
          </p>
        </header>
        {!isOnField && (
          <ActionBtn
            label="Play"
            icon={PlayIcon}
            tone="primary"
            disabled={!isPlayerTurn}
            onClick={act({ type: 'playByType', uid })}
          />
        )}
        {isOwnFighter && (
          <>
            <ActionBtn
              label="Attack"
              icon={SwordsIcon}
              tone="danger"
              disabled={!isPlayerTurn || card.rested}
              onClick={act({ type: 'declareAttack', uid })}
            />
            <ActionBtn
              label="Attach DON"
              icon={CoinsIcon}
              tone="amber"
              disabled={!isPlayerTurn}
              onClick={act({ type: 'attachDon', uid })}
            />
          </>
        )}
        {isOnField && <ActionBtn label="Activate Effect" icon={SparklesIcon} disabled />}
        <ActionBtn
          label="View Details"
          icon={EyeIcon}
          onClick={() => dispatch({ type: 'setView', cardDetailUid: uid })}
        />
        <ActionBtn label="Cancel" icon={XIcon} variant="quiet" onClick={onClose} />
      </div>
    </Modal>
  )
}

/**
 * These colours are added on top of the button's variant. An action without a tone, such as
 * Cancel, keeps the plain look of its variant.
 */
const TONES = { primary: 'bg-good/18 text-good', danger: 'bg-bad/14 text-bad', amber: 'bg-warn/16 text-warn' }

type ActionBtnProps = ButtonProps & { label: string; icon: LucideIcon; tone?: keyof typeof TONES }

/**
 * The other props are spread last, so a `className` from a caller would replace the classes built
 * here instead of adding to them. The icon is hidden from screen readers because the label already
 * names the action.
 */
function ActionBtn({ label, icon: Icon, tone, ...props }: ActionBtnProps) {
  return (
    <Button
      size="sm"
      className={cn(
        'justify-start uppercase disabled:cursor-not-allowed disabled:opacity-40',
        tone && TONES[tone],
      )}
      {...props}
    >
      <Icon aria-hidden />
      {label}
    </Button>
  )
}
