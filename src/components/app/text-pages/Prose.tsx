import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'

/** Running text: paragraphs and lists, with links, labels (`strong`) and emphasised words (`em`). */
export function Prose({ className, ...props }: ComponentProps<'div'>) {
  return <div className={cn(proseClass, className)} {...props} />
}

const proseClass = [
  'grid gap-3 text-ink-soft leading-relaxed',
  '[&_:is(ol,ul)]:grid [&_:is(ol,ul)]:gap-2 [&_:is(ol,ul)]:pl-5 [&_li]:marker:text-gold',
  '[&_ol]:list-decimal [&_ul]:list-disc',
  '[&_:is(em,strong)]:font-semibold [&_:is(em,strong)]:text-ink [&_em]:not-italic',
  '[&_:is(li,p)>a]:link',
].join(' ')
