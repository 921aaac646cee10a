import { Toaster as Sonner } from 'sonner'

/** Renders all toasts. Pages show them with `toast` from "@/lib/base/toast". */
export function Toaster() {
  return (
    <Sonner
      theme="dark"
      position="top-center"
      offset={{ top: 'calc(66px + env(safe-area-inset-top))' }}
      mobileOffset={{ top: 'calc(66px + env(safe-area-inset-top))', left: 16, right: 16 }}
      // An open dialog disables pointer events for the whole page; toasts stay clickable.
      style={{ pointerEvents: 'auto' }}
      toastOptions={{
        unstyled: true,
        classNames: {
          toast:
            'flex w-(--width) items-center font-sans gap-2.5 rounded-md border-(--tone) border-l-3 bg-raised py-3 pr-3 pl-3.5 font-[550] text-md text-ink shadow-float [--tone:var(--color-ink-faint)] [&[data-front=false][data-expanded=false]>*]:opacity-0',
          success: '[--tone:var(--color-good)]!',
          error: '[--tone:var(--color-bad)]!',
          warning: '[--tone:var(--color-warn)]!',
          info: '[--tone:var(--color-info)]!',
          icon: 'shrink-0 text-(--tone)',
          content: 'min-w-0 flex-1',
          description: 'font-normal text-ink-soft text-sm',
          actionButton: 'touch-target shrink-0 rounded-sm px-2 py-1 font-semibold text-gold',
          cancelButton: 'touch-target shrink-0 rounded-sm px-2 py-1 font-semibold text-ink-soft',
        },
      }}
    />
  )
}
