/*
 * Pins how many DON!! a top-up takes: enough to get past the counters, and none if the attack
 * connects anyway.
 */
import { expect, test } from 'vitest'
import { chooseTopUp } from './variants'

test.each([
  { pool: [2000, 1000], power: 5000, spare: 4, added: 3 },
  { pool: [], power: 5000, spare: 3, added: 0 },
  { pool: [1000], power: 4000, spare: 2, added: 2 },
])('an attack of $power on 5000 against the counters $pool takes $added of $spare spare DON!!', (attack) => {
  expect(chooseTopUp(attack.pool, attack.power, 5000, attack.spare)).toBe(attack.added)
})
