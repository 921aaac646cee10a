/*
 * Checks the AI's choices in attack, defence and card play, for both the standard and the Hard
 * logic. Small builders create positions that hold just the facts a case needs, and each test
 * passes them to the exported functions. Several assertions compare exact points or whole reason
 * strings, so a changed weight or wording can fail a test even if the choice stays the same.
 */
import { describe, expect, test } from 'vitest'
import { chooseAiAction } from './attack-choice'
import { type AiDefenseInput, chooseDefense } from './defense'
import { chooseDonAttachment } from './don-allocation'
import { chooseAttackHard } from './hard/attack-choice'
import { classifyHand } from './hard/counter-class'
import { observeDefenseHardM5 } from './hard/counter-telemetry'
import { chooseDefenseHard, emptyHardBlockerTelemetry } from './hard/defense'
import { buildHardMainContext, hardMainBias } from './hard/main-bias'
import { detectLethal } from './lethal'
import { decideMulligan, evaluateOpeningHand } from './opening-hand'
import { BLANK_CARD, type SimCard } from './sim-side'
import { type AiCardView, type AiDecisionInput, publicToSim } from './views'

/**
 * The name doubles as the uid, so an expected uid such as 'wall' or 'you' can be matched to its
 * card at once. Cards start active and without DON!!.
 */
const view = (name: string, basePower: number, meta: object = {}): AiCardView => ({
  uid: name,
  name,
  rested: false,
  basePower,
  attachedDon: 0,
  meta,
})
const blocker = (name: string, power: number, cost: number) =>
  view(name, power, { effect: '[Blocker]', cost })
const sim = (fields: Partial<SimCard>): SimCard => ({ ...BLANK_CARD, ...fields })

/**
 * The first power belongs to the attacking Leader, the other two numbers to the opponent. Turn 3
 * matters, because `listAttackers` leaves the Leader out before turn 2.
 */
const duel = (power: number, lifeCount: number, handSize: number): AiDecisionInput => ({
  self: { leader: view('me', power), characters: [], hand: [], lifeCount: 5, donActiveCount: 0, turn: 3 },
  opponent: { leader: view('you', 5000), characters: [], handSize, lifeCount, donActiveCount: 0 },
  style: 'balanced',
})

describe('attacks', () => {
  // 6000 against 5000 at 4 Life gives 8 for Life and 2 for the gap of 1000. One 2000 counter stops
  // the attack, which adds 2000 / 500 = 4 for pressure and 4 for the drained card: 18 in all,
  // without the 8 for connecting.
  test('a score is the sum of its named terms', () => {
    expect(chooseAiAction(duel(6000, 4, 4)).chosen).toMatchObject({
      score: 18,
      reasons: ['life pressure +8', 'counter tax +2', 'pressure +4', 'drain 2k +4'],
      expectedDamage: 0,
    })
  })

  // The attack is 1000 short of the Leader's 5000, yet these three terms still add up to +38.
  test('a weak attack on a Leader near defeat is still worth its pressure', () => {
    expect(chooseAiAction(duel(4000, 1, 3)).chosen?.breakdown).toMatchObject({
      under_power_leader: -2,
      lethal_pressure: 30,
      thin_counter_pool: 10,
    })
  })

  // `DON_LEVELS` ends at 2, so after two steps `nextGain` finds no further score and returns 0,
  // which stops the loop with 3 of the 5 DON!! left. Both steps go to the same attacker, so they
  // merge into one attachment from 4000 to 6000.
  test('no more DON!! are attached than an attack can use', () => {
    const plan = chooseDonAttachment({ ...duel(4000, 4, 0), donBudget: 5 })
    expect(plan).toMatchObject({ attachments: [{ donToAttach: 2, newPower: 6000 }], donRemaining: 3 })
  })

  test('the lethal check spends the weakest attacker that beats a Blocker', () => {
    const op = publicToSim({ ...duel(0, 1, 0).opponent, characters: [blocker('wall', 5000, 3)] })
    // The 5000 attacker removes the 5000 Blocker. The 6000 one and the 4000 one, raised by 1
    // DON!!, are left to hit the Leader: one for the last Life card, one to win.
    const attackers = [6000, 5000, 4000].map((power) => sim({ power }))
    expect(detectLethal(attackers, op, 1)).toMatchObject({
      lethalScore: 95,
      lethalReason: '2 connects vs 2 needed (1 DON, 1 blocker KO)',
    })
  })

  test('Hard goes for a lethal line even with little confidence', () => {
    const input = duel(5000, 1, 0)
    // The Character needs the single active DON!! to match the Leader's 5000, and both attackers
    // must hit to get past the last Life card.
    input.self = { ...input.self, characters: [view('small', 4000)], donActiveCount: 1 }
    expect(chooseAttackHard(input)).toMatchObject({
      hardLethal: { lethalAttempted: true, lethalConfidence: 'low', requiredDONAllocation: 1 },
      hardThreat: { decisionType: 'lethal_attempt' },
    })
  })

  test.each([
    ['a threat that it can beat', 5000, '[Blocker]', 'rested', 'threat_removal'],
    ['the Leader past a harmless Character', 2000, '', 'you', 'leader_pressure'],
  ])('Hard attacks %s', (_, power, effect, targetUid, decisionType) => {
    const input = duel(6000, 4, 0)
    // It has to be rested to be a legal target. By `scoreAttack` alone the 2000 Character would
    // earn 38 points and the Leader 10, so the second case shows that Hard doesn't follow that
    // score by itself.
    input.opponent.characters = [{ ...view('rested', power, { effect, cost: 3 }), rested: true }]
    expect(chooseAttackHard(input)).toMatchObject({ chosen: { targetUid }, hardThreat: { decisionType } })
  })
})

describe('defence', () => {
  const attack = (self: Partial<AiDefenseInput['self']>): AiDefenseInput => ({
    self: { characters: [], hand: [], lifeCount: 4, ...self },
    attackerPower: 6000,
    attackerIsUnblockable: false,
    attackerIsDoubleAttack: false,
    attackerIsBanish: false,
    targetKind: 'leader',
    targetEffectivePower: 5000,
  })
  const hand = [view('two', 0, { counter: 2000, cost: 2 }), view('one', 0, { counter: 1000, cost: 1 })]

  // Accepting at 4 Life costs 14. Countering needs both cards, 12.5 + 17 = 29.5, shown as 30, so
  // the hit is taken. At 1 Life accepting costs 1000 and the counters win, smallest first. The
  // 7000 Blocker survives a 6000 attack, so blocking costs just 6.
  test.each([
    [{ hand }, { reason: 'accept: life 4→3 = 14 pts — chose lowest cost (accept=14 vs counter=30)' }],
    [
      { hand, lifeCount: 1 },
      { action: 'counter', counterUids: ['one', 'two'] },
    ],
    [{ characters: [blocker('wall', 7000, 5)] }, { action: 'block', blockerUid: 'wall' }],
  ])('chooses the cheapest response to an attack (%#)', (self, decision) => {
    expect(chooseDefense(attack(self))).toMatchObject(decision)
  })

  // By the standard costs, accepting at 2 Life is 35, blocking with 'spare' 37 and with 'best' 40.
  // Accepting would therefore win, and Hard has to overrule it.
  test('Hard blocks with its weaker Blocker to keep its second Life', () => {
    const telemetry = emptyHardBlockerTelemetry()
    const input = attack({ lifeCount: 2, characters: [blocker('best', 5000, 4), blocker('spare', 3000, 3)] })
    expect(chooseDefenseHard(input, { side: { oppCanLethalNextTurn: false }, telemetry })).toMatchObject({
      blockerUid: 'spare',
      hardBlocker: { notes: ['promoted ACCEPT→BLOCK (standard) — life would drop to 1'] },
    })
    // The call updates the telemetry object that it was given. The Blocker counts as sacrificed
    // because its 3000 loses to 6000.
    expect(telemetry).toMatchObject({ blockersSeen: 2, blockerSavedLife: 1, blockersSacrificed: 1 })
  })

  test('Hard rates a Blocker that searches the deck as too valuable to counter with', () => {
    const effect = '[Blocker] Look at 5 cards from the top of your deck'
    expect(classifyHand([sim({ cost: 7, power: 7000, effect })])).toMatchObject([
      { klass: 'critical', score: 29 },
    ])
  })

  // Has the same 2000 counter as the first case below, so what differs is the worth of the card
  // itself.
  const precious = { cost: 7, power: 7000, counter: 2000, effect: '[Blocker]' }

  // Equal power still hits, hence the need for +1000. Wasting 1000 is accepted at 4 Life, wasting
  // 2000 is not. The precious card is held back at 2 Life and released at 1, where the hit would
  // be lethal.
  test.each([
    [4, { counter: 2000 }, 'spend +2000 (need +1000, waste +1000, esc=tier1) from disposable/2000'],
    [4, { counter: 3000 }, 'over-defends by +2000 and life is safe — accept'],
    [2, precious, 'cannot cover +1000 from allowed pool (escalation=tier2) — preserve hand'],
    [1, precious, 'LETHAL DEFENSE: spend +2000 (need +1000, waste +1000, esc=tier3) from critical/2000'],
  ])('at %i Life, Hard plans its counters by what the card is worth %#', (lifeCount, card, reason) => {
    const { plan } = observeDefenseHardM5({
      defenderHand: [sim(card)],
      attack: {
        attackerPower: 5000,
        targetPower: 5000,
        targetIsLeader: true,
        attackerIsDoubleAttack: false,
        futureLethalRisk: 0,
      },
      self: { lifeCount },
    })
    expect(plan.reason).toBe(reason)
  })
})

describe('plays', () => {
  // The three counts agree with the cards that cost at most 1, 2 and 3: a, then a and d, then a, b
  // and d.
  test('the reason for keeping an opening hand names its strengths', () => {
    const hand = [
      sim({ code: 'a', color: 'Red', cost: 1 }),
      sim({ code: 'b', color: 'Green', cost: 3, effect: 'Draw 1 card' }),
      sim({ code: 'c', color: 'Blue', cost: 5, hasBlocker: true }),
      sim({ code: 'd', color: 'Red', cost: 2, type: 'EVENT' }),
      sim({ code: 'e', color: 'Red', cost: 7 }),
    ]
    expect(decideMulligan(evaluateOpeningHand(hand, sim({ color: 'Red/Green' }))).reason).toBe(
      'keep: strong curve+synergy (T1=1, T2=2, T3=3) (score 49 ≥ 35)',
    )
  })

  // The opponent has no Characters in this context, so the K.O. event has nothing to remove and is
  // pushed down by 80.
  test.each([
    ['character', '[Blocker] [Rush]', 48, 'rush_pressure'],
    ['event', 'K.O. a Character', -80, 'removal_wasted'],
    ['stage', '', 8, 'stage_setup'],
  ] as const)('Hard biases a %s with "%s" by %i', (kind, effect, bonus, category) => {
    const own = { myLife: 2, myHandSize: 5, myCharacterCount: 2, myStageCount: 0, myActiveDon: 3 }
    const context = buildHardMainContext(own, { life: 2, hasLeader: true, characters: [] }, 3)
    const card = { kind, cost: 3, meta: { effect, power: 3000 } }
    expect(hardMainBias(card, context)).toMatchObject({ bonus, category })
  })
})
