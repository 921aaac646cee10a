// The engine works on a `Board`, a headless game on a `SimSide`, so each effect runs on a temporary board.
import { MAX_DON } from '@/data/starter-decks'
import { fightersOf, type SimCard, type SimSide } from '@/lib/dozad-ai/sim-side'
import { type Board, type BoardCard, cardsIn, type DonCard, emptyBoard } from '@/lib/simulator/engine/board'
import { countActiveDon } from '@/lib/simulator/engine/don-operations'

export function toBoardCard({ uid, name, rested, playedThisTurn }: SimCard): BoardCard {
  return { uid, name, rested, playedThisTurn }
}

function numberedDons(state: 'active' | 'rested', length: number): DonCard[] {
  return Array.from({ length }, (_, index) => ({ id: `don-${state[0]}-${index}`, state }))
}

/**
 * Creates a board from both sides. Its Character area contains the Characters of both, so that an effect can
 * reach them all.
 */
export function buildBoardFromSim(me: SimSide, op?: SimSide): Board {
  return {
    ...emptyBoard(),
    deck: me.deck.map(toBoardCard),
    hand: me.hand.map(toBoardCard),
    life: me.life.map(toBoardCard),
    leader: me.leader && toBoardCard(me.leader),
    character: [...me.characters, ...(op?.characters ?? [])].map(toBoardCard),
    dons: [...numberedDons('active', me.activeDon), ...numberedDons('rested', me.totalDon - me.activeDon)],
    turn: 1,
    startingLife: me.life.length,
    autoAddDon: false,
    autoRefresh: false,
    skipFirstDraw: false,
    firstTurnConsumed: true,
    confirmTurnSteps: false,
    autoPayCost: false,
  }
}

/**
 * Copies the changes that an effect made to its board back to both sides, and returns the cards that it
 * trashed. Granted keywords are dropped, since nothing on a `SimSide` would let them expire.
 */
export function syncSimSide(me: SimSide, op: SimSide | undefined, before: Board, after: Board): SimCard[] {
  const mine = [...me.deck, ...me.hand, ...me.life, ...fightersOf(me)]
  const theirs = op?.characters ?? []
  const byUid = new Map([...mine, ...theirs].map((card) => [card.uid, card]))
  const toSim = (cards: readonly BoardCard[]) => cards.map(({ uid }) => byUid.get(uid)!)
  const isMine = (card: SimCard) => !theirs.includes(card)

  for (const { uid, rested, playedThisTurn = false } of [
    ...cardsIn(after, 'leader'),
    ...after.character,
    ...after.hand,
  ]) {
    Object.assign(byUid.get(uid)!, { rested, playedThisTurn })
  }
  const hand = toSim(after.hand)
  const area = toSim(after.character)
  // The engine puts a new Character first; a side keeps the order of play
  const arrivals = area.filter((card) => isMine(card) && !me.characters.includes(card)).reverse()
  for (const card of arrivals) card.playedThisTurn = true

  me.deck = toSim(after.deck)
  me.life = toSim(after.life)
  me.hand = hand.filter(isMine)
  me.characters = [...me.characters.filter((card) => area.includes(card)), ...arrivals]
  if (!after.leader) me.leader = null
  if (op) {
    op.characters = theirs.filter((card) => area.includes(card))
    op.hand.push(...theirs.filter((card) => hand.includes(card)))
  }

  const added = after.dons.length - before.dons.length
  const addedActive = countActiveDon(after) - countActiveDon(before)
  if (added > 0) me.totalDon = Math.min(MAX_DON, me.totalDon + added)
  if (addedActive > 0) me.activeDon = Math.min(me.totalDon, me.activeDon + addedActive)
  return toSim(after.trash)
}
