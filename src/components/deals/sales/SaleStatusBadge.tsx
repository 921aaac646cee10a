import { CircleXIcon, ShieldCheckIcon, TriangleAlertIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'

const FACES = [
  { status: 'verified', icon: ShieldCheckIcon, tone: 'good', text: 'Verified Sold' },
  { status: 'pending', icon: TriangleAlertIcon, tone: 'warn', text: 'Sold · Pending Buyer Confirmation' },
  { status: 'rejected', icon: CircleXIcon, tone: 'bad', text: 'Disputed' },
] as const

/** The buyer's answer to a sale. Hidden if there is no sale. */
export function SaleStatusBadge({ status }: { status: string | null }) {
  const face = FACES.find((candidate) => candidate.status === status)
  if (!face) return null
  return (
    <Badge tone={face.tone}>
      <face.icon aria-hidden />
      {face.text}
    </Badge>
  )
}
