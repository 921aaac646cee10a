import { Button, type ButtonProps } from './button'

/** A button that shows only an icon. `label` is its tooltip, and its name for screen readers. */
export function IconButton({
  label,
  variant = 'quiet',
  ...props
}: Omit<ButtonProps, 'size'> & { label: string }) {
  return <Button size="icon" variant={variant} aria-label={label} title={label} {...props} />
}
