import * as Primitive from 'radix-ui/tabs'
import { type ComponentProps, useEffect, useRef } from 'react'
import { cn } from '@/lib/base/cn'

/** Give it `value` and `onValueChange` from the page's search parameters, so that Back and links work. */
export function Tabs(props: ComponentProps<typeof Primitive.Root>) {
  const root = useRef<HTMLDivElement>(null)
  // If a focused button opens another tab, the button is hidden, and the Tab key would continue from the end
  // of the page.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs whenever another tab is opened
  useEffect(() => {
    const left = document.activeElement?.closest('[role=tabpanel][data-state=inactive]')
    if (left?.parentElement !== root.current) return
    root.current?.querySelector<HTMLElement>('[role=tab][data-state=active]')?.focus({ preventScroll: true })
  }, [props.value])
  return <Primitive.Root ref={root} {...props} />
}

export function TabList({ className, ...props }: ComponentProps<typeof Primitive.List>) {
  const list = useRef<HTMLDivElement>(null)
  // Scrolls to the open tab: a link may open one beyond the edge of a phone. `scrollIntoView` would move the
  // page, too.
  useEffect(() => {
    const row = list.current
    const chosen = row?.querySelector('[data-state=active]')
    if (row && chosen)
      row.scrollLeft += chosen.getBoundingClientRect().right - row.getBoundingClientRect().right
  }, [])
  return (
    <Primitive.List
      ref={list}
      className={cn('no-scrollbar flex gap-1 overflow-x-auto border-line border-b', className)}
      {...props}
    />
  )
}

export function Tab({ className, ...props }: ComponentProps<typeof Primitive.Trigger>) {
  return (
    <Primitive.Trigger
      // Radix focuses a clicked tab by script, for which browsers may draw the keyboard's focus ring.
      onMouseDown={({ button, ctrlKey, currentTarget }) => {
        if (button === 0 && !ctrlKey) currentTarget.focus({ focusVisible: false })
      }}
      className={cn(
        'inline-flex h-11 shrink-0 items-center gap-1.5 whitespace-nowrap rounded-t-sm border-transparent border-b-2 px-3 font-semibold text-ink-soft text-md outline-offset-[-2px] transition-[color] duration-150 hover:text-ink disabled:opacity-50 data-[state=active]:border-gold data-[state=active]:text-gold [&_svg]:size-4.5',
        className,
      )}
      {...props}
    />
  )
}

export function TabPanel({ className, ...props }: ComponentProps<typeof Primitive.Content>) {
  return <Primitive.Content className={cn('pt-4', className)} {...props} />
}
