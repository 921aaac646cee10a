// What is scarce is shared among callers, so that whoever floods it waits for himself and for nobody else. `sharerOf`
// says who a caller is: a member's account or a visitor's address. The system's own work has no name and no limit.

export type Sharer = string | undefined

/**
 * Runs at most `atOnce` tasks at a time, and at most `each` of one caller. Of those who wait, every caller has a turn
 * before anybody has another.
 */
export function takeTurns({ atOnce = Number.POSITIVE_INFINITY, each }: { atOnce?: number; each: number }) {
  const callers = new Map<Sharer, { running: number; waiting: (() => void)[] }>()
  let running = 0

  function startWaiting() {
    for (const [name, caller] of callers) {
      if (running >= atOnce) return
      if (caller.waiting.length === 0 || (name && caller.running >= each)) continue
      // To the end of the line, where this loop comes by again.
      callers.delete(name)
      callers.set(name, caller)
      running++
      caller.running++
      caller.waiting.shift()!()
    }
  }

  return async <T>(name: Sharer, task: () => Promise<T>): Promise<T> => {
    const caller = callers.get(name) ?? { running: 0, waiting: [] }
    callers.set(name, caller)
    await new Promise<void>((resolve) => {
      caller.waiting.push(resolve)
      startWaiting()
    })
    try {
      return await task()
    } finally {
      running--
      caller.running--
      if (caller.running + caller.waiting.length === 0) callers.delete(name)
      startWaiting()
    }
  }
}

/** Counts what callers hold. `take` refuses what would be more than `each` for one of them. */
export function limitHoldings(each: number) {
  const held = new Map<Sharer, number>()
  return {
    take(name: Sharer): boolean {
      const amount = held.get(name) ?? 0
      if (name && amount >= each) return false
      held.set(name, amount + 1)
      return true
    },
    giveBack(name: Sharer) {
      const amount = held.get(name)! - 1
      if (amount > 0) held.set(name, amount)
      else held.delete(name)
    },
    /** Those whose share is used up. */
    listFull: () => [...held].flatMap(([name, amount]) => (name && amount >= each ? name : [])),
  }
}
