/**
 * Styles that `Dialog` and `AlertDialog` share: at the bottom of the screen on phones, centred on wide
 * screens.
 */
export const sheetClass =
  'fixed inset-x-0 bottom-0 z-50 flex max-h-[92dvh] flex-col rounded-t-xl bg-raised shadow-sheet outline-none flat:overflow-y-auto data-[state=open]:animate-sheet-in data-[state=closed]:animate-sheet-out sm:inset-0 sm:m-auto sm:h-fit sm:max-h-[86dvh] sm:w-[min(30rem,calc(100vw-3rem))] sm:rounded-lg sm:shadow-float sm:data-[state=open]:animate-pop-in sm:data-[state=closed]:animate-pop-out short:max-h-[calc(100dvh-2.75rem)] short:sm:top-10 short:sm:w-[min(38rem,calc(100vw-3rem))]'

export const overlayClass =
  'fixed inset-0 z-50 bg-[rgb(8_9_12)]/60 data-[state=open]:animate-fade-in data-[state=closed]:animate-fade-out'

/** Keeps a dialog open when a toast above it is touched. */
export function keepOpenForToasts(event: Event) {
  if (event.target instanceof Element && event.target.closest('[data-sonner-toaster]')) event.preventDefault()
}
