import { Button, type ButtonProps } from './button'

/** A button that shows only an icon; `label` is its name for everybody who cannot see it. */
export function IconButton({
  label,
  variant = 'quiet',
  ...props
}: Omit<ButtonProps, 'size'> & { label: string }) {
  return <Button size="icon" variant={variant} aria-label={label} title={label} {...props} />
}
