import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { CardImportTab } from './CardImportTab'
import { CardOverridesTab } from './CardOverridesTab'
import { CoverageReportTab } from './CoverageReportTab'
import { LookupDiagnosticTab } from './LookupDiagnosticTab'
import { MissingQueueTab } from './MissingQueueTab'
import { InnerTabs } from './parts'
import { StarterDecksTab } from './starter-decks/StarterDecksTab'
import { UnknownPatternsTab } from './UnknownPatternsTab'

const TABS = [
  { value: 'coverage', label: 'Coverage Report', content: <CoverageReportTab /> },
  { value: 'missing', label: 'Missing Cards Queue', content: <MissingQueueTab /> },
  { value: 'import', label: 'Card Import / OCR', content: <CardImportTab /> },
  { value: 'overrides', label: 'Card Overrides', content: <CardOverridesTab /> },
  { value: 'patterns', label: 'Unknown Patterns', content: <UnknownPatternsTab /> },
  { value: 'diagnostic', label: 'Lookup Diagnostic', content: <LookupDiagnosticTab /> },
  { value: 'starter', label: 'Starter Decks', content: <StarterDecksTab /> },
]

export function CardDatabasePanel() {
  return (
    <ConsoleCard
      title="Card Database"
      note="Repair, audit, and extend the DOZAD card database without code changes."
    >
      <InnerTabs label="Card tools" tabs={TABS} first="coverage" />
    </ConsoleCard>
  )
}
