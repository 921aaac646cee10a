import { Button, type ButtonProps } from '@/components/ui/button'
import type { Job } from '@/lib/audits/frame/audit'
import type { AuditRunner } from '@/lib/audits/frame/use-audit-runner'
import { cn } from '@/lib/base/cn'

type AuditButtonProps<Options> = ButtonProps & {
  runner: AuditRunner
  audit: Job<Options>
  options: Options
  /** Replaces the audit's own label, for a button that names one of the options. */
  label?: string
}

/** Starts an audit with the panel's options. Its children, such as an icon, appear before the label. */
export function AuditButton<Options>({
  runner,
  audit,
  options,
  label = audit.button.label,
  disabled,
  className,
  children,
  ...props
}: AuditButtonProps<Options>) {
  const isRunning = runner.running === audit
  return (
    <Button
      size="sm"
      variant={audit.button.isPrimary ? 'ghost' : 'plain'}
      className={cn('max-w-full', className)}
      busy={isRunning}
      busyLabel={audit.button.busy ?? label}
      disabled={!isRunning && (disabled || runner.running !== null)}
      onClick={() => runner.start(audit, options)}
      {...props}
    >
      {children}
      {label}
    </Button>
  )
}
