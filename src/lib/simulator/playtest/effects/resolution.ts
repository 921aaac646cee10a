import type { OnSide, Table } from '../table'
import type { ResolutionRequest } from './effect-state'

export function openResolution(
  table: Table,
  { request, side = 'player' }: OnSide & { request: ResolutionRequest },
): void {
  closeResolution(table)
  table.set({ resolution: { request, side } })
}

export function closeResolution(table: Table): void {
  const onResolved = table.state.resolution?.request.onResolved
  table.set({ resolution: null })
  if (onResolved) table.run(onResolved)
}
