import type { LucideIcon } from 'lucide-react'
import { Button, type ButtonProps } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'
import { type StaffAction, useStaffAction } from '@/lib/staff/staff-action'

const TONES = { danger: 'text-bad', gold: 'text-gold', good: 'text-good', warn: 'text-warn' }

type ActionButtonProps = ButtonProps & {
  icon?: LucideIcon
  tone?: keyof typeof TONES | undefined
  /** What a click does. The button is busy until the page shows the result. */
  action?: () => StaffAction | null
}

/** A small button for staff. Its colour marks an action that harms a member, or one that is switched on. */
export function ActionButton({ icon: Icon, tone, action, className, children, ...props }: ActionButtonProps) {
  const { run, isOutdated } = useStaffAction()
  return (
    <Button
      size="sm"
      className={cn('px-3', tone && TONES[tone], className)}
      {...(action && { busy: isOutdated, onClick: () => run(action()) })}
      {...props}
    >
      {Icon && <Icon aria-hidden />}
      {children}
    </Button>
  )
}
