/*
 * Drives the import dialog from text to preview to edit. `runImport` parses the text, resolves its
 * cards against the library or by lookup, and stores the preview; the deck changes only on
 * `commit`. The counter `newest` ties a result to the run that asked for it.
 */
import { useRef, useState } from 'react'
import { toast } from '@/lib/base/toast'
import { parseDeckList } from '@/lib/deck-parser'
import type { DeckEdit } from './edit-deck'
import { type ImportPreview, resolveImport } from './import-list'
import type { CardSearch } from './use-card-search'

type ImportState = {
  isOpen: boolean
  text: string
  /** Whether the text is the deck's own `unreadList`, which the imported cards replace. */
  isOwnList: boolean
  isResolving: boolean
  preview: ImportPreview | null
  unclear?: string[]
}

const CLOSED: ImportState = { isOpen: false, text: '', isOwnList: false, isResolving: false, preview: null }

/** Imports pasted text into the deck after a preview. Results for a closed dialog are dropped. */
export function useDeckImport({ library, keepCards }: CardSearch, onEdit: (edit: DeckEdit) => void) {
  const [state, setState] = useState(CLOSED)
  const newest = useRef(0)
  // Merges into the current state, so text typed during a lookup isn't overwritten when it ends.
  const change = (changes: Partial<ImportState>) => setState((current) => ({ ...current, ...changes }))

  function close(keptText = '') {
    // Makes a running lookup outdated, so it can't put its preview into the closed dialog.
    newest.current += 1
    setState({ ...CLOSED, text: keptText })
  }

  async function runImport(text: string) {
    const { entries, skipped, unclear } = parseDeckList(text)
    if (entries.length === 0) return toast.warning('No card codes found in that list.')
    if (skipped >= 2) toast.warning(`${skipped} lines could not be parsed.`)
    const request = ++newest.current
    change({ isResolving: true })
    const preview = await resolveImport(entries, library)
    // Found cards join the library even if the dialog has been closed.
    keepCards(preview.matched.map(({ card }) => card))
    if (request === newest.current) change({ isResolving: false, preview, unclear })
  }

  return {
    ...state,
    open: () => change({ isOpen: true }),
    readOwnList(text: string) {
      setState({ ...CLOSED, isOpen: true, isOwnList: true, text })
      // Passes the text along because `state.text` still has the old value until the next render.
      void runImport(text)
    },
    setText: (text: string) => change({ text }),
    resolve: () => void runImport(state.text),
    back: () => change({ preview: null }),
    // Pasted text survives for the next opening, but the deck's own list doesn't.
    cancel: () => close(state.isOwnList ? '' : state.text),
    dismiss: () => close(),
    commit() {
      if (state.preview) onEdit({ type: 'import', preview: state.preview, isOwnList: state.isOwnList })
      close()
    },
  }
}

export type DeckImport = ReturnType<typeof useDeckImport>
