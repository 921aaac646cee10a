import { useState } from 'react'
import { Textarea } from '@/components/ui/textarea'

export type TypedNotes = { text: string; onChange: (text: string) => void }

/**
 * Stores the notes typed on each application's card. The panel calls this hook, not the card, so that the
 * notes survive a decision or a change of filter.
 */
export function useTypedNotes(): (applicationId: string) => TypedNotes {
  const [texts, setTexts] = useState<Record<string, string>>({})
  return (id) => ({
    text: texts[id] ?? '',
    onChange: (text) => setTexts((all) => ({ ...all, [id]: text })),
  })
}

export function ReviewNotesBox({ notes, placeholder }: { notes: TypedNotes; placeholder: string }) {
  return (
    <Textarea
      aria-label="Review notes"
      rows={2}
      maxLength={2000}
      placeholder={placeholder}
      value={notes.text}
      onChange={(event) => notes.onChange(event.target.value)}
    />
  )
}
