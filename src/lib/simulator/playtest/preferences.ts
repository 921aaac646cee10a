import { type BrowserStore, browserText, tabText } from '@/lib/base/browser-store'
import { type AiProfileId, DEFAULT_AI_PROFILE, ORDER } from '@/lib/dozad-ai/profile-table'
import type { AiStyle } from '@/lib/dozad-ai/views'
import { DEFAULT_RULES_MODE, type RulesMode } from '@/lib/dozad-rules'

export type AiCounterMode = 'auto' | 'manual'
export type AfterAiMode = 'auto-main' | 'stop-refresh'
export type AppMode = 'play' | 'admin'
export type MobileTab = 'board' | 'hand' | 'log'

export type Preferences = {
  aiStyle: AiStyle
  aiCounterMode: AiCounterMode
  /** `null` (the player hasn't chosen yet) means off. The first enemy deck switches it on. */
  autoAiAfterEnd: boolean | null
  afterAiMode: AfterAiMode
  aiProfile: AiProfileId
  rulesMode: RulesMode
  beginnerMode: boolean
  /** The saved choice, even if the player isn't an admin: check `isAdminMode` instead. */
  appMode: AppMode
  donExpanded: boolean
  mobileTab: MobileTab
  landscapeTipDismissed: boolean
  /** Whether the player has chosen to play on an upright phone, whose rotation may be locked. */
  playsUpright: boolean
  /** Whether the hub stays closed when this browser tab is reloaded. */
  hubDismissed: boolean
}

export const DEFAULT_PREFERENCES: Preferences = {
  aiStyle: 'balanced',
  aiCounterMode: 'auto',
  autoAiAfterEnd: null,
  afterAiMode: 'auto-main',
  aiProfile: DEFAULT_AI_PROFILE,
  rulesMode: DEFAULT_RULES_MODE,
  beginnerMode: true,
  appMode: 'play',
  donExpanded: false,
  mobileTab: 'board',
  landscapeTipDismissed: false,
  playsUpright: false,
  hubDismissed: false,
}

type Format<Value> = {
  /** `undefined` keeps the default. */
  parse: (text: string) => Value | undefined
  /** `undefined` removes the key. */
  print: (value: Value) => string | undefined
}

type Row<Value> = [store: BrowserStore<string>, format: Format<Value>, keptFromTheStart?: 'always']

function oneOf<Value extends string>(...values: Value[]): Format<Value> {
  return { parse: (text) => values.find((value) => value === text), print: String }
}

function anyText<Value extends string>(): Format<Value> {
  return { parse: (text) => (text as Value) || undefined, print: String }
}

const SWITCH: Format<boolean> = { parse: (text) => text === '1', print: (isOn) => (isOn ? '1' : '0') }
const MARK: Format<boolean> = { ...SWITCH, print: (isSet) => (isSet ? '1' : undefined) }

const ROWS: { [Name in keyof Preferences]: Row<NonNullable<Preferences[Name]>> } = {
  aiStyle: [browserText('dozad:ai-style'), anyText(), 'always'],
  aiCounterMode: [browserText('dozad:ai-counter'), anyText(), 'always'],
  autoAiAfterEnd: [browserText('dozad:ai-auto-end'), SWITCH],
  afterAiMode: [browserText('dozad:after-ai-mode'), oneOf('auto-main', 'stop-refresh')],
  aiProfile: [browserText('dozad:ai-profile'), oneOf(...ORDER), 'always'],
  rulesMode: [browserText('dozad:rules-mode'), oneOf('sandbox', 'assisted', 'strict'), 'always'],
  beginnerMode: [
    browserText('dozad:pt-mode'),
    { parse: (text) => text !== 'advanced', print: (isOn) => (isOn ? 'beginner' : 'advanced') },
  ],
  appMode: [browserText('dozad:app-mode'), oneOf('play', 'admin')],
  donExpanded: [browserText('dozad:don-expanded'), SWITCH, 'always'],
  mobileTab: [browserText('dozad:mobile-tab'), oneOf('board', 'hand', 'log'), 'always'],
  landscapeTipDismissed: [browserText('dozad:landscape-tip-dismissed'), MARK],
  playsUpright: [tabText('dozad:pt-plays-upright'), MARK],
  hubDismissed: [tabText('dozad:pt-hub-dismissed'), MARK],
}

const rows = Object.entries(ROWS) as [keyof Preferences, Row<unknown>][]

export function readPreferences(): Preferences {
  const entries = rows.map(([name, [store, { parse }]]) => {
    const stored = store.exists() ? parse(store.read()) : undefined
    return [name, stored ?? DEFAULT_PREFERENCES[name]]
  })
  return Object.fromEntries(entries)
}

/**
 * Saves the preferences that differ from `stored`. At the start of a visit, those marked `always` are saved,
 * too.
 */
export function writePreferences(preferences: Preferences, stored: Preferences, isStart: boolean): void {
  for (const [name, [store, { print }, always]] of rows) {
    if (preferences[name] === stored[name] && !(isStart && always)) continue
    const text = print(preferences[name])
    if (text === undefined) store.remove()
    else store.tryWrite(text)
  }
}
