import * as Primitive from 'radix-ui/dropdown-menu'
import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'
import { floatingClass } from './floating-class'

export const Menu = Primitive.Root
export const MenuTrigger = Primitive.Trigger

export function MenuContent({ className, ...props }: ComponentProps<typeof Primitive.Content>) {
  return (
    <Primitive.Portal>
      <Primitive.Content
        align="end"
        sideOffset={6}
        collisionPadding={8}
        className={cn(floatingClass, 'min-w-52 p-1.5', className)}
        {...props}
      />
    </Primitive.Portal>
  )
}

type MenuItemProps = ComponentProps<typeof Primitive.Item> & { danger?: boolean }

/** Runs `onSelect`. For a link, use `asChild` with the link inside. */
export function MenuItem({ danger = false, className, ...props }: MenuItemProps) {
  return (
    <Primitive.Item
      className={cn(
        'flex min-h-11 cursor-pointer select-none items-center gap-3 rounded-sm px-3 py-2 font-medium outline-none data-disabled:cursor-default data-highlighted:bg-ink/9 data-disabled:opacity-50 [&_svg]:size-5 [&_svg]:shrink-0',
        danger ? 'text-bad' : 'text-ink [&_svg]:text-ink-soft',
        className,
      )}
      {...props}
    />
  )
}
