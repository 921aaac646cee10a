/*
 * Lists matchup notes and opens one dialog for both adding and editing them. What is opened is
 * itself the state: a blank draft for a new note, the existing note for an edit, or null for none.
 * The dialog works on its own draft and hands it to `notes.saveMatchup`, whose result decides
 * whether it closes. Deleting goes straight to the editor without a dialog.
 */
import { PencilIcon, PlusIcon, Trash2Icon } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { EmptyLine } from '@/components/ui/empty-line'
import { Field } from '@/components/ui/field'
import { IconButton } from '@/components/ui/icon-button'
import { Input } from '@/components/ui/input'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { Textarea } from '@/components/ui/textarea'
import { timeAgo } from '@/lib/decks/deck-wording'
import type { MatchupDraft, NotesEditor } from '@/lib/decks/profile/use-deck-notes'

export function MatchupNotes({ notes }: { notes: NotesEditor }) {
  // The dialog is mounted only while this is set, so each opening starts from the note chosen at
  // that moment, and a cancelled draft isn't carried over to the next one.
  const [opened, setOpened] = useState<MatchupDraft | null>(null)
  return (
    <Section
      title="Matchup notes"
      action={
        <Button size="sm" onClick={() => setOpened({ title: '', body: '' })}>
          <PlusIcon aria-hidden /> Add matchup
        </Button>
      }
    >
      {notes.matchups.length === 0 && (
        <EmptyLine>No matchup notes yet. Try “vs Blackbeard”, “vs Yellow Enel”, “vs Red Zoro”…</EmptyLine>
      )}
      {notes.matchups.map((note) => (
        <Panel key={note.id} className="mt-2 pt-1">
          <div className="-mr-2.5 flex items-center">
            <h3 className="min-w-0 flex-1">{note.title}</h3>
            <IconButton label="Edit matchup" onClick={() => setOpened(note)}>
              <PencilIcon />
            </IconButton>
            <IconButton label="Delete matchup" onClick={() => notes.deleteMatchup(note.id)}>
              <Trash2Icon />
            </IconButton>
          </div>
          {note.body && <p className="mb-1.5 whitespace-pre-wrap text-ink-soft text-md">{note.body}</p>}
          <p className="text-ink-faint text-xs">Updated {timeAgo(note.updatedAt)}</p>
        </Panel>
      ))}
      {opened && <MatchupDialog note={opened} onSave={notes.saveMatchup} onClose={() => setOpened(null)} />}
    </Section>
  )
}

/**
 * `onSave` returns whether the draft was accepted. It must give its answer at once, since a
 * promise would count as true and close the dialog.
 */
type MatchupDialogProps = {
  note: MatchupDraft
  onSave: (draft: MatchupDraft) => boolean
  onClose: () => void
}

function MatchupDialog({ note, onSave, onClose }: MatchupDialogProps) {
  // A separate draft, so the note in the list keeps its old text until saving. Each edit spreads
  // the previous draft, which carries along fields that have no input, such as the `id` of an
  // existing note. Losing that `id` would leave the editor unable to tell an edit from a new note.
  const [draft, setDraft] = useState(note)

  function submit(event: FormEvent) {
    event.preventDefault()
    // A refused draft leaves the dialog open with the typed text intact.
    if (onSave(draft)) onClose()
  }

  // The title depends on `note.id`: the blank draft from "Add matchup" has none and gives "New
  // matchup note". Since `open` is fixed, every change the dialog asks for is a close.
  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent
        title={note.id ? 'Edit matchup' : 'New matchup note'}
        description="Short title plus notes on game plan, mulligan, and key cards."
      >
        <form className="contents" onSubmit={submit}>
          <DialogBody>
            <Field label="Title">
              <Input
                placeholder="vs Blackbeard"
                value={draft.title}
                onChange={(event) => setDraft({ ...draft, title: event.target.value })}
              />
            </Field>
            <Field label="Notes">
              <Textarea
                rows={5}
                placeholder="Plan, key turns, what to counter, what to KO first…"
                value={draft.body}
                onChange={(event) => setDraft({ ...draft, body: event.target.value })}
              />
            </Field>
          </DialogBody>
          <DialogFooter>
            <Button onClick={onClose}>Cancel</Button>
            <Button type="submit" variant="main">
              Save
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}
