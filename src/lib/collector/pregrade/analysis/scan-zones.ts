import type { CardBox } from '../borders/spaces'
import type { PregradeAnnotation } from './annotations'

// The areas of a card in which edge and corner wear can occur.

export type ScanZone = { kind: string; box: CardBox }

const EDGE_ZONE_BAND = 0.12
const CORNER_ZONE_SIZE = 0.2

const corner = (x: number, y: number) => ({ x, y, w: CORNER_ZONE_SIZE, h: CORNER_ZONE_SIZE })

export const EDGE_ZONES: ScanZone[] = [
  { kind: 'top-edge', box: { x: 0, y: 0, w: 1, h: EDGE_ZONE_BAND } },
  { kind: 'bottom-edge', box: { x: 0, y: 1 - EDGE_ZONE_BAND, w: 1, h: EDGE_ZONE_BAND } },
  { kind: 'left-edge', box: { x: 0, y: 0, w: EDGE_ZONE_BAND, h: 1 } },
  { kind: 'right-edge', box: { x: 1 - EDGE_ZONE_BAND, y: 0, w: EDGE_ZONE_BAND, h: 1 } },
]

export const CORNER_ZONES: ScanZone[] = [
  { kind: 'top-left-corner', box: corner(0, 0) },
  { kind: 'top-right-corner', box: corner(1 - CORNER_ZONE_SIZE, 0) },
  { kind: 'bottom-left-corner', box: corner(0, 1 - CORNER_ZONE_SIZE) },
  { kind: 'bottom-right-corner', box: corner(1 - CORNER_ZONE_SIZE, 1 - CORNER_ZONE_SIZE) },
]

export const DEFECT_ZONES = [...EDGE_ZONES, ...CORNER_ZONES]

/** Whether two boxes overlap. Touching is not enough. */
const boxesIntersect = (a: CardBox, b: CardBox) =>
  a.x < b.x + b.w && a.x + a.w > b.x && a.y < b.y + b.h && a.y + a.h > b.y

export const isInScanZone = (box: CardBox) => DEFECT_ZONES.some((zone) => boxesIntersect(box, zone.box))

const isWithin = (reach: number, { x, y, w, h }: CardBox) =>
  x <= reach || y <= reach || x + w >= 1 - reach || y + h >= 1 - reach

export const touchesOuterEdge = (box: CardBox) => isWithin(0.03, box)
export const isNearEdgeBox = (box: CardBox) => isWithin(0.09, box)
export const isLikelyInterior = (box: CardBox) => !isWithin(0.18, box)

const RIM_DEFECTS: PregradeAnnotation['type'][] = ['whitening', 'edge_wear', 'corner_wear']

/** Returns false for edge or corner wear that the AI marked in the middle of the card. */
export const isPlausiblyPlaced = ({ type, box }: PregradeAnnotation) =>
  !box || !RIM_DEFECTS.includes(type) || isInScanZone(box)
