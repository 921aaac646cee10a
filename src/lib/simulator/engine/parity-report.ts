/** How much of the engine a headless game, or a batch of them, has exercised. */
export type BenchmarkParityReport = ReturnType<typeof createBenchmarkParityReport>

export function createBenchmarkParityReport() {
  return {
    attacksExecuted: 0,
    leaderAttacks: 0,
    characterAttacks: 0,
    countersChecked: 0,
    /** Counter cards spent. */
    countersUsed: 0,
    /** Attacks that counters stopped. */
    counterUses: 0,
    blockersChecked: 0,
    /** Always 0: nobody blocks in a headless game. */
    blockersUsed: 0,
    triggerWindowsEvaluated: 0,
    triggersResolved: 0,
    /** [Trigger] windows opened, whether or not the card has a [Trigger]. */
    triggerActivations: 0,
    lifeTriggerActivations: 0,
    /** The sum of connecting attacks, counter uses, triggers and resolved actions. */
    effectsExecuted: 0,
    effectsParsed: 0,
    effectExecutionsRun: 0,
    effectActionsResolved: 0,
    effectActionsUnmappable: 0,
    effectResolverFailures: 0,
    parityOk: true,
  }
}

type Counter = Exclude<keyof BenchmarkParityReport, 'parityOk'>

export function mergeBenchmarkParityReports(
  reports: readonly BenchmarkParityReport[],
): BenchmarkParityReport {
  const merged = createBenchmarkParityReport()
  for (const { parityOk, ...counts } of reports) {
    for (const counter of Object.keys(counts) as Counter[]) merged[counter] += counts[counter]
    merged.parityOk &&= parityOk
  }
  return merged
}
