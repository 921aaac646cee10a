import type { ComponentProps } from 'react'
import { Section } from '@/components/ui/section'

export function EditorSection(props: ComponentProps<typeof Section>) {
  return <Section className="mt-7 [&_h2]:text-md [&_h2]:uppercase [&_h2]:tracking-wide" {...props} />
}
