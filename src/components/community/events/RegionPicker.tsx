/*
 * Offers a chip for all regions and one for each entry of REGIONS; the parent holds the selection
 * and learns of a click through onChange.
 */
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { REGIONS } from '@/lib/community/events/event-terms'

/** Selects the region whose events are shown. */
export function RegionPicker({ region, onChange }: { region: string; onChange: (region: string) => void }) {
  // "all" shares the string type with the region names, so no entry of REGIONS may have that name.
  return (
    <ChipRow aria-label="Region" className="sm:flex-wrap">
      <RegionChip label="All regions" active={region === 'all'} onClick={() => onChange('all')} />
      {REGIONS.map((name) => (
        <RegionChip key={name} label={name} active={region === name} onClick={() => onChange(name)} />
      ))}
    </ChipRow>
  )
}

function RegionChip({ label, active, onClick }: { label: string; active: boolean; onClick: () => void }) {
  return (
    <Chip selected={active} onClick={onClick}>
      {label}
    </Chip>
  )
}
