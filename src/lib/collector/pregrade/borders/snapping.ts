import { clampGuides, clampPct, EDGES, type Edge, isTopOrBottom, type PhotoGuides } from './centering'

export const LAYERS = ['outer', 'inner'] as const
export type Layer = (typeof LAYERS)[number]

/** A line that can be dragged: one edge of the outer or the inner rectangle. */
export type Handle = { layer: Layer; edge: Edge }

const SNAP_THRESHOLD = 0.01
const INNER_SNAP_FACTOR = 1.5
const CORNER_SNAP_BONUS = 1.8
const MODIFIED_EPSILON = 0.003

const distance = (one: PhotoGuides, other: PhotoGuides, { layer, edge }: Handle) =>
  Math.abs(one[layer][edge] - other[layer][edge])

export const isModified = (guides: PhotoGuides, aiGuides: PhotoGuides | null, handle: Handle) =>
  aiGuides !== null && distance(guides, aiGuides, handle) > MODIFIED_EPSILON

export const isEdited = (guides: PhotoGuides, aiGuides: PhotoGuides | null) =>
  LAYERS.some((layer) => EDGES.some((edge) => isModified(guides, aiGuides, { layer, edge })))

/** Moves a line to this value, without snapping. */
export const placeGuide = (guides: PhotoGuides, { layer, edge }: Handle, value: number): PhotoGuides =>
  clampGuides({ ...guides, [layer]: { ...guides[layer], [edge]: clampPct(value) } })

/**
 * Moves a dragged line. It snaps to the AI's line if that is near and trusted. An outer line also snaps to
 * the photo's edge.
 */
export function updateGuide(
  guides: PhotoGuides,
  handle: Handle,
  dragged: number,
  trusted: PhotoGuides | null,
) {
  const value = handle.layer === 'outer' && dragged < SNAP_THRESHOLD ? 0 : clampPct(dragged)
  if (!trusted) return placeGuide(guides, handle, value)
  const aiValue = trusted[handle.layer][handle.edge]
  const isInReach = Math.abs(value - aiValue) < snapDistance(guides, handle, trusted)
  return placeGuide(guides, handle, isInReach ? aiValue : value)
}

/** Returns the snap distance to the AI's line. It is larger if an adjacent line still matches the AI's. */
function snapDistance(guides: PhotoGuides, { layer, edge }: Handle, aiGuides: PhotoGuides): number {
  const base = layer === 'inner' ? SNAP_THRESHOLD * INNER_SNAP_FACTOR : SNAP_THRESHOLD
  const perpendicular = EDGES.filter((other) => isTopOrBottom(other) !== isTopOrBottom(edge))
  const keepsCorner = perpendicular.some(
    (other) => distance(guides, aiGuides, { layer, edge: other }) < MODIFIED_EPSILON,
  )
  return keepsCorner ? base * CORNER_SNAP_BONUS : base
}
