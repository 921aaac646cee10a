import {
  CameraIcon,
  EyeIcon,
  FileTextIcon,
  Gamepad2Icon,
  type LucideIcon,
  PhilippinePesoIcon,
  TagIcon,
} from 'lucide-react'
import type { SellStep } from '@/lib/listings/sell/sell-fields'

export const STEPS: readonly { key: SellStep; label: string; icon: LucideIcon }[] = [
  { key: 'photos', label: 'Photos', icon: CameraIcon },
  { key: 'category', label: 'Category', icon: TagIcon },
  { key: 'game', label: 'Game', icon: Gamepad2Icon },
  { key: 'details', label: 'Details', icon: FileTextIcon },
  { key: 'price', label: 'Price', icon: PhilippinePesoIcon },
  { key: 'review', label: 'Review', icon: EyeIcon },
]
