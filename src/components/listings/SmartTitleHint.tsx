import { SparklesIcon } from 'lucide-react'
import type { TitleSuggestion } from '@/lib/listings/title-parser'
import { summarizeSuggestion } from '@/lib/listings/title-texts'

/** Shows what was recognised in the title above it. */
export function SmartTitleHint({ suggestion }: { suggestion: TitleSuggestion }) {
  const summary = summarizeSuggestion(suggestion)
  if (!summary) return null
  return (
    <p className="flex gap-1.5 text-gold-light text-sm">
      <SparklesIcon aria-hidden className="mt-0.5 size-4 shrink-0" />
      <span>
        Detected: {summary} <span className="text-ink-faint">— review & edit below</span>
      </span>
    </p>
  )
}
