import { PlusIcon } from 'lucide-react'
import { type MouseEvent, type ReactNode, useState } from 'react'
import { Button, type ButtonProps } from '@/components/ui/button'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'

export type AddButtonLook = Pick<ButtonProps, 'size' | 'variant' | 'className'> & { label?: string }

/** Props for the button on a card's tile, where it is next to "View". */
export const ON_TILE: AddButtonLook = { label: 'Add', variant: 'plain', className: 'gap-1 px-2' }

type AddButtonProps = AddButtonLook & {
  cardName: string
  /**
   * Renders the dialog, a `lazyOverlay`. It is mounted only while it is open, so that it starts afresh each
   * time.
   */
  children: (onClose: () => void) => ReactNode
}

export function AddButton({
  label,
  cardName,
  size = 'sm',
  variant = 'ghost',
  className,
  children,
}: AddButtonProps) {
  const requireUser = useSignInGate('/portfolio')
  const [isOpen, setIsOpen] = useState(false)

  function open(event: MouseEvent) {
    event.preventDefault()
    event.stopPropagation()
    if (requireUser()) setIsOpen(true)
  }

  return (
    <>
      <Button
        size={size}
        variant={variant}
        className={className}
        aria-label={`${label}: ${cardName}`}
        aria-haspopup="dialog"
        onClick={open}
      >
        <PlusIcon aria-hidden />
        {label}
      </Button>
      {isOpen && (
        // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: it only stops clicks in the dialog from reaching a tile around the button
        <span className="contents" onClick={(event) => event.stopPropagation()}>
          {children(() => setIsOpen(false))}
        </span>
      )}
    </>
  )
}
