import * as Primitive from 'radix-ui/popover'
import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'
import { floatingClass } from './floating-class'
import { keepOpenForToasts } from './sheet'

export const Popover = Primitive.Root
export const PopoverTrigger = Primitive.Trigger

export function PopoverContent({ className, ...props }: ComponentProps<typeof Primitive.Content>) {
  return (
    <Primitive.Portal>
      <Primitive.Content
        sideOffset={6}
        collisionPadding={8}
        className={cn(floatingClass, 'w-80 p-4', className)}
        onInteractOutside={keepOpenForToasts}
        {...props}
      />
    </Primitive.Portal>
  )
}
