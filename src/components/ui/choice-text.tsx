import type { ReactNode } from 'react'

/** The label and description next to a checkbox, a switch or a radio button. */
export function ChoiceText({ label, description }: { label: ReactNode; description?: ReactNode }) {
  return (
    <span className="min-w-0 flex-1">
      <span className="block font-medium">{label}</span>
      {description && <span className="mt-0.5 block text-ink-soft text-sm">{description}</span>}
    </span>
  )
}
