/*
 * Renders two kinds of deck notes on top of one `NotesEditor` supplied by the parent. The free
 * notes are controlled fields that report every keystroke and ask for a save when they lose focus.
 * Version notes are separate entries that are added through a form and can be deleted, but not
 * edited. Only the unsent version note is kept in local state.
 */
import { XIcon } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { EmptyLine } from '@/components/ui/empty-line'
import { Field } from '@/components/ui/field'
import { IconButton } from '@/components/ui/icon-button'
import { Input } from '@/components/ui/input'
import { Section } from '@/components/ui/section'
import { Textarea } from '@/components/ui/textarea'
import { timeAgo } from '@/lib/decks/deck-wording'
import type { NotesEditor } from '@/lib/decks/profile/use-deck-notes'

/**
 * Each `field` is both the property read from the editor and the first argument to `notes.type`,
 * so it must match a name the editor knows. `as const` keeps these names as literal types for that
 * purpose.
 */
const FREE_NOTES = [
  { field: 'mulligan', label: 'Mulligan plan', placeholder: 'What you keep / mull on first hand…' },
  { field: 'tech', label: 'Tech notes', placeholder: 'Tech choices, flex slots, reasoning…' },
] as const

/**
 * `notes.type` receives each change and `notes.saveTyped` runs on blur, so both handlers are
 * needed: without the first the text area wouldn't follow the typing, and without the second
 * leaving the field would no longer trigger a save.
 */
export function FreeNotes({ notes }: { notes: NotesEditor }) {
  return (
    <Section title="Notes">
      <div className="grid gap-3 sm:grid-cols-2">
        {FREE_NOTES.map(({ field, label, placeholder }) => (
          <Field key={field} label={label}>
            <Textarea
              data-autosaved
              placeholder={placeholder}
              value={notes[field]}
              onChange={(event) => notes.type(field, event.target.value)}
              onBlur={notes.saveTyped}
            />
          </Field>
        ))}
      </div>
    </Section>
  )
}

export function VersionNotes({ notes }: { notes: NotesEditor }) {
  const [text, setText] = useState('')

  function submit(event: FormEvent) {
    event.preventDefault()
    // The input is cleared only if the editor accepts the note. A refused text stays in place, so
    // the user can change it or try again.
    if (notes.addVersionNote(text)) setText('')
  }

  return (
    <Section title="Version notes">
      <form className="mb-2.5 flex gap-2" onSubmit={submit}>
        <Input
          aria-label="Version note"
          placeholder='e.g. "Added 2x EB03-056", "Cut 1 high-cost brick"'
          className="text-ellipsis"
          value={text}
          onChange={(event) => setText(event.target.value)}
        />
        <Button type="submit" className="px-4">
          Add note
        </Button>
      </form>
      {notes.versions.length === 0 ? (
        <EmptyLine>No version notes yet.</EmptyLine>
      ) : (
        <ul className="divide-y divide-line">
          {notes.versions.map(({ id, body, createdAt }) => (
            <li key={id} className="flex items-center gap-2 py-1.5">
              <p className="min-w-0 flex-1 whitespace-pre-wrap text-md">{body}</p>
              <span className="text-ink-faint text-xs">{timeAgo(createdAt)}</span>
              <IconButton label="Delete version note" onClick={() => notes.deleteVersionNote(id)}>
                <XIcon />
              </IconButton>
            </li>
          ))}
        </ul>
      )}
    </Section>
  )
}
