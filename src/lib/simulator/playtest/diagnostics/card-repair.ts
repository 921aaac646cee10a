// The form with which an admin corrects a card's data, only for this browser.
import type { CardOverride, CardOverrideInput } from '@/lib/decks/lookup/card-overrides'
import type { MissingCardEntry } from '@/lib/decks/lookup/missing-cards'

/**
 * Its keys also serve as the list of fields in `repairOfOverride`, so a field added here is copied
 * from overrides too.
 */
export const EMPTY_REPAIR = {
  code: '',
  name: '',
  set: '',
  color: '',
  type: '',
  cost: '',
  power: '',
  counter: '',
  rarity: '',
  effect: '',
  imageUrl: '',
}

export type RepairForm = typeof EMPTY_REPAIR

/**
 * A raw name that merely repeats the code is left blank, and `readRepair` then refuses the form
 * until a name is entered.
 */
export function repairOfMiss({ code, rawName }: MissingCardEntry): RepairForm {
  return { ...EMPTY_REPAIR, code: code ?? '', name: rawName === code ? '' : rawName }
}

/**
 * Goes by the form's own fields, so other properties of the override are not carried over. A
 * missing value becomes '', while 0 stays "0".
 */
export function repairOfOverride(override: CardOverride): RepairForm {
  const fields = Object.keys(EMPTY_REPAIR) as (keyof RepairForm)[]
  return Object.fromEntries(fields.map((field) => [field, String(override[field] ?? '')])) as RepairForm
}

const toText = (text: string) => text.trim() || null

/**
 * Blank text is caught first because `Number('')` is 0. So " 7 " gives 7, "0" gives 0, and "seven"
 * gives `null`.
 */
function toNum(text: string): number | null {
  return text.trim() && Number.isFinite(Number(text)) ? Number(text) : null
}

/** Returns `null` while the code or the name is blank. */
export function readRepair(form: RepairForm): CardOverrideInput | null {
  const code = toText(form.code)
  const name = toText(form.name)
  if (!code || !name) return null
  return {
    code,
    name,
    set: toText(form.set),
    color: toText(form.color),
    type: toText(form.type),
    cost: toNum(form.cost),
    power: toNum(form.power),
    counter: toNum(form.counter),
    rarity: toText(form.rarity),
    effect: toText(form.effect),
    imageUrl: toText(form.imageUrl),
  }
}
