/** Styles of the box that menus and popovers share. */
export const floatingClass =
  'z-50 max-h-(--radix-popper-available-height) max-w-[calc(100vw-1rem)] overflow-y-auto rounded-md bg-raised shadow-float inset-ring inset-ring-line outline-none data-[state=open]:animate-pop-in data-[state=closed]:animate-pop-out'
