// All changes that a step dialog can make to the boards. The practice board doesn't track modifiers of power,
// cost or keywords, so there are no operations for them: their dialogs only write to the battle log.
import type { BoardSide } from '@/lib/dozad-rules'
import { notify, type Table } from '../table'
import * as cardEffects from './card-effects'
import * as donEffects from './don-effects'

const OPERATIONS = { ...cardEffects, ...donEffects }

type Operations = typeof OPERATIONS

/** The name of an operation with its arguments, as plain data. */
export type HostOperation = {
  [Name in keyof Operations]: { name: Name } & Parameters<Operations[Name]>[2]
}[keyof Operations]

/** Performs an operation and returns whether it changed anything. */
export function performOperation(table: Table, side: BoardSide, operation: HostOperation): boolean {
  const byHand = side === 'enemy' && describeManualChange(operation)
  if (byHand) {
    notify(table, 'info', `${byHand} — apply manually.`)
    return false
  }
  const perform = OPERATIONS[operation.name] as (table: Table, side: BoardSide, args: unknown) => boolean
  return perform(table, side, operation)
}

/** Describes an enemy operation that isn't automated, so that the player can apply it by hand. */
function describeManualChange(operation: HostOperation): string | undefined {
  switch (operation.name) {
    case 'takeLifeToHand':
      return 'Enemy life manipulation'
    case 'handToLife':
      return 'Enemy hand → life'
    case 'playThisCard':
      return 'Enemy plays its card'
    case 'drawCards':
      return `Enemy draws ${operation.n}`
    case 'giveRestedDon':
      return 'Enemy DON!!'
    case 'attachDonFromPool':
      return `Enemy gains ${operation.n} ${operation.state} DON!!`
    case 'returnDon':
      return `Enemy returns ${operation.n} DON!!`
    default:
      return undefined
  }
}
