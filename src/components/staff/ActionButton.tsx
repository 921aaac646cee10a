import type { LucideIcon } from 'lucide-react'
import { Button, type ButtonProps } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'

const TONES = { danger: 'text-bad', gold: 'text-gold', good: 'text-good', warn: 'text-warn' }

type ActionButtonProps = ButtonProps & { icon: LucideIcon; tone?: keyof typeof TONES | undefined }

/** A small button for staff. Its colour marks an action that harms a member, or one that is switched on. */
export function ActionButton({ icon: Icon, tone, className, children, ...props }: ActionButtonProps) {
  return (
    <Button size="sm" className={cn('px-3', tone && TONES[tone], className)} {...props}>
      <Icon aria-hidden />
      {children}
    </Button>
  )
}
