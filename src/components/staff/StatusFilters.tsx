import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'

type StatusFiltersProps<Status> = {
  statuses: readonly Status[]
  chosen: Status
  onChoose: (status: Status) => void
  labelOf?: (status: Status) => string
}

export function StatusFilters<Status extends string>({
  statuses,
  chosen,
  onChoose,
  labelOf = (status) => status,
}: StatusFiltersProps<Status>) {
  return (
    <ChipRow wrap aria-label="Status" className="mb-3.5">
      {statuses.map((status) => (
        <Chip key={status} selected={status === chosen} onClick={() => onChoose(status)}>
          {labelOf(status)}
        </Chip>
      ))}
    </ChipRow>
  )
}
