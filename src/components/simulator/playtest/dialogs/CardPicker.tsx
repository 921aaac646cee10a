import { Badge } from '@/components/ui/badge'
import { Collapsible } from '@/components/ui/collapsible'
import { DialogBody } from '@/components/ui/dialog'
import type { NormalizedCard } from '@/lib/dozad-cards'
import { countAttachedDon, detectKeywords, getKeywordDef, POWER_PER_DON } from '@/lib/dozad-keywords'
import { extractTriggerText } from '@/lib/dozad-prompts'
import { cardsIn, type Zone } from '@/lib/simulator/engine/board'
import { listCardControls, listManualMoves } from '@/lib/simulator/playtest/controls/card-controls'
import { isAdminMode } from '@/lib/simulator/playtest/selectors'
import { MiniCard } from '../cards/MiniCard'
import { ActionGroup } from '../controls/ActionGroup'
import { Caption } from '../controls/Caption'
import { ControlButtons } from '../controls/ControlButtons'
import { useDispatch, useLookup, usePlaytest } from '../playtest-context'
import { BoardDialog } from './BoardDialog'

export function CardPicker({ uid, from }: { uid: string; from: Zone }) {
  const dispatch = useDispatch()
  const { card, dons, lookups, adminMode } = usePlaytest((state) => ({
    card: cardsIn(state.boards.player, from).find((candidate) => candidate.uid === uid),
    dons: state.boards.player.dons,
    lookups: state.lookups,
    adminMode: isAdminMode(state),
  }))
  const lookup = useLookup(card?.name)
  if (!card) return null
  const data = lookup?.card
  const picked = { card, from, dons, lookups }
  const attached = countAttachedDon(dons, uid)
  const status = data ? (lookup.status ?? 'matched') : 'missing'

  return (
    <BoardDialog
      title={data?.name || card.name}
      description={summarize(data, card.name, attached)}
      onClose={() => dispatch({ type: 'setView', picker: null })}
    >
      <DialogBody className="gap-3">
        <div className="flex gap-3 pt-1.5">
          <div className={card.rested ? 'sm:px-6' : undefined}>
            <MiniCard card={card} lookup={lookup} size="lg" attachedCount={attached} />
          </div>
          <div className="min-w-0 flex-1">
            <div className="flex flex-wrap gap-1.5">
              {data?.effect ? <Badge tone="good">Effect Detected</Badge> : <Badge>No effect text</Badge>}
              {extractTriggerText(data?.effect) && <Badge tone="warn">Trigger Detected</Badge>}
              {status !== 'matched' && <Badge tone="bad">DB: {status}</Badge>}
            </div>
            <p className="mt-2 line-clamp-6 whitespace-pre-line text-ink-soft text-sm">{data?.effect}</p>
          </div>
        </div>
        {/* On short screens, the buttons come first, since the player tapped the card to use them */}
        <div className="short:-order-1 flex flex-col gap-3 empty:hidden">
          {listCardControls(picked).map((group) => (
            <ActionGroup key={group.label} {...group} />
          ))}
        </div>
        <div>
          <Inspector data={data} status={status} />
          {adminMode && (
            <Collapsible title="Advanced manual controls" className="text-sm">
              <div className="grid grid-cols-2 gap-2">
                <ControlButtons controls={listManualMoves(picked)} />
              </div>
            </Collapsible>
          )}
        </div>
      </DialogBody>
    </BoardDialog>
  )
}

function summarize(data: NormalizedCard | undefined, name: string, attached: number): string {
  const power = data?.power
  return [
    data?.cardCode || name,
    data?.type,
    typeof data?.cost === 'number' && `Cost ${data.cost}`,
    data?.counter && `${data.counter} CTR`,
    attached > 0 && `+${attached} DON!!`,
    attached > 0 && typeof power === 'number' && `${power} → ${power + POWER_PER_DON * attached} this turn`,
  ]
    .filter(Boolean)
    .join(' · ')
}

function Inspector({ data, status }: { data: NormalizedCard | undefined; status: string }) {
  const { cardCode: code, type, color, cost, power, counter, effect } = data ?? {}
  const keywords = [...detectKeywords(data)]
  const trigger = extractTriggerText(effect)
  return (
    <Collapsible title="Card Inspector" className="text-sm">
      <ul className="grid grid-cols-2 text-ink-soft">
        {Object.entries({ code, type, color, cost, power, counter, dbStatus: status }).map(
          ([field, value]) => (
            <li key={field}>
              {field}: <span className="text-ink">{value ?? '—'}</span>
            </li>
          ),
        )}
      </ul>
      <Caption className="mt-3">Keywords</Caption>
      <p className="mt-1 flex flex-wrap gap-1.5">
        {keywords.length === 0 && 'None detected'}
        {keywords.map((tag) => (
          <Badge key={tag}>{getKeywordDef(tag)?.label ?? tag}</Badge>
        ))}
      </p>
      <Caption className="mt-3">Effect Text</Caption>
      <p className="whitespace-pre-line">{effect || 'No effect text available'}</p>
      {trigger && (
        <>
          <Caption className="mt-3">Trigger Text</Caption>
          <p className="whitespace-pre-line">{trigger}</p>
        </>
      )}
    </Collapsible>
  )
}
