/*
 * Lays out the effect coverage tab: a header with the source picker, grouped run and export
 * buttons, a progress panel, the scan result and a section per audit. The chosen source lives in
 * the panel's state and reaches the audits through a shared options object. A single runner is
 * handed to the buttons, the progress panel and the sections, so they agree on what is running or
 * finished. The shown scan comes from its own hook and feeds both the result view and the export
 * buttons.
 */
import { useQueryClient } from '@tanstack/react-query'
import { ChartColumnIcon, PlayIcon } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { AuditButton } from '@/components/audits/frame/AuditButton'
import { AuditSection } from '@/components/audits/frame/AuditSection'
import { FileButtons } from '@/components/audits/frame/FileButtons'
import { RunProgress } from '@/components/audits/frame/RunProgress'
import { Panel } from '@/components/ui/panel'
import { Select } from '@/components/ui/select'
import { type CatalogSource, SOURCE_LABEL } from '@/lib/audits/effect-coverage/catalog'
import { SCAN_FILES } from '@/lib/audits/effect-coverage/scan-files'
import { coverageScan } from '@/lib/audits/effect-coverage/scan-queries'
import { useAuditRunner } from '@/lib/audits/frame/use-audit-runner'
import { ScanResult } from './scan/ScanResult'
import { useShownScan } from './scan/use-shown-scan'
import { BUTTON_GROUPS, SECTIONS } from './tab-audits'

export function EffectCoveragePanel() {
  const [source, setSource] = useState<CatalogSource>('full')
  const runner = useAuditRunner(SECTIONS)
  const shown = useShownScan()
  // Rebuilt on each render, so the buttons get the currently selected source. The query client has
  // to be read here because hooks may not be called inside an audit's own functions.
  const options = { source, queryClient: useQueryClient() }
  // Matches the running audit by identity. When nothing runs, or the running audit is not in
  // SECTIONS or has no progressText, this is undefined and the progress panel is left out.
  const progressText = SECTIONS.find((audit) => audit === runner.running)?.progressText?.(options)
  return (
    <div className="grid grid-cols-1 gap-3">
      <Header source={source} onSourceChange={setSource} />
      <Panel className="grid grid-cols-1 gap-4">
        <ButtonGroup name="Core Scan">
          <AuditButton variant="main" runner={runner} audit={coverageScan} options={options}>
            <PlayIcon aria-hidden />
          </AuditButton>
        </ButtonGroup>
        {Object.entries(BUTTON_GROUPS).map(([name, audits]) => (
          <ButtonGroup key={name} name={name}>
            {audits.map((audit) => (
              <AuditButton key={audit.title} runner={runner} audit={audit} options={options} />
            ))}
          </ButtonGroup>
        ))}
        <ButtonGroup name="Exports">
          <FileButtons files={SCAN_FILES} report={shown.filtered} />
        </ButtonGroup>
      </Panel>
      {progressText && (
        <Panel>
          <RunProgress progress={runner.progress} text={progressText} />
        </Panel>
      )}
      <ScanResult {...shown} isNew={runner.finished === coverageScan} />
      {SECTIONS.map((audit) => (
        <AuditSection key={audit.title} audit={audit} runner={runner} />
      ))}
    </div>
  )
}

type HeaderProps = { source: CatalogSource; onSourceChange: (source: CatalogSource) => void }

/**
 * Holds no state: the select shows the source it is given and reports changes upwards. Its option
 * values are the keys of SOURCE_LABEL, which is what the cast to CatalogSource relies on.
 */
function Header({ source, onSourceChange }: HeaderProps) {
  return (
    <header className="grid grid-cols-1 items-end gap-3 md:grid-cols-[1fr_16rem]">
      <div>
        <p className="flex items-center gap-1.5 text-2xs text-ink-faint uppercase tracking-widest">
          <ChartColumnIcon aria-hidden className="size-3.5" />
          Developer Tools
        </p>
        <h2>Effect Coverage</h2>
        <p className="mt-1 text-ink-soft text-sm">
          Scan a card source and measure how much of each card's printed effect text is automated.
        </p>
      </div>
      <Select
        aria-label="Card source"
        value={source}
        onChange={(event) => onSourceChange(event.target.value as CatalogSource)}
      >
        {Object.entries(SOURCE_LABEL).map(([value, label]) => (
          <option key={value} value={value}>
            {label}
          </option>
        ))}
      </Select>
    </header>
  )
}

/**
 * The fieldset and legend tie the group name to its buttons for assistive technology. Browsers
 * give a fieldset a minimum width based on its content, so min-w-0 is needed to let it shrink and
 * the buttons wrap.
 */
function ButtonGroup({ name, children }: { name: string; children: ReactNode }) {
  return (
    <fieldset className="min-w-0">
      <legend className="mb-2 text-2xs text-ink-faint uppercase tracking-widest">{name}</legend>
      <div className="flex flex-wrap gap-2">{children}</div>
    </fieldset>
  )
}
