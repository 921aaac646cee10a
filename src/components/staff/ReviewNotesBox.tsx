import { useState } from 'react'
import { Textarea } from '@/components/ui/textarea'
import { useKeptRow } from '@/lib/staff/kept-row'

export type TypedNotes = { text: string; onChange: (text: string) => void }

/** What was typed on each application's card. The panel holds it, so it outlasts a decision and a change of filter. */
export function useTypedNotes(): (applicationId: string) => TypedNotes {
  const [texts, setTexts] = useState<Record<string, string>>({})
  return (id) => ({
    text: texts[id] ?? '',
    onChange: (text) => setTexts((all) => ({ ...all, [id]: text })),
  })
}

type ReviewNotesBoxProps = {
  notes: TypedNotes
  placeholder: string
  /** Whether the last decision may be stored without the notes as they are now. */
  isUnanswered: boolean
}

export function ReviewNotesBox({ notes, placeholder, isUnanswered }: ReviewNotesBoxProps) {
  useKeptRow(isUnanswered && notes.text !== '')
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
