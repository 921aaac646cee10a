/*
 * Saves a deck from pasted text, either a plain decklist or a JSON export. One form serves both
 * modes, and the mode is sent along with it, so the importer knows how to read the text. Saving is
 * blocked while the text is blank; an empty name does not block it here.
 */
import { UploadIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Chip } from '@/components/ui/chip'
import { FormFields } from '@/components/ui/form-fields'
import { type DeckForm, useDeckImport } from '@/lib/staff/card-upkeep/deck-library-queries'
import { ButtonRow } from '../parts'
import { DeckFields } from './DeckFields'

const EXAMPLE = '4 OP01-001 Roronoa Zoro\n4 OP01-013 Nami\n...'

export function DeckImportTab() {
  // Switching the mode changes only the label, the placeholder and the flag that is sent. Text
  // already pasted stays in the field.
  const [isJson, setIsJson] = useState(false)
  const [form, setForm] = useState<DeckForm>({ name: '', visibility: 'featured', format: 'OP', text: '' })
  // Clears the name and text but keeps visibility and format, so several decks of the same kind
  // can be entered in a row. The callback works on the latest form and not on the one from the
  // render in which it was created.
  const save = useDeckImport(() => setForm((saved) => ({ ...saved, name: '', text: '' })))
  return (
    <>
      <FormFields isSending={save.isPending}>
        <ButtonRow>
          <Chip selected={!isJson} onClick={() => setIsJson(false)}>
            Decklist
          </Chip>
          <Chip selected={isJson} onClick={() => setIsJson(true)}>
            JSON
          </Chip>
        </ButtonRow>
        <DeckFields
          form={form}
          onChange={setForm}
          textLabel={isJson ? 'Deck file' : 'Deck list'}
          rows={12}
          placeholder={isJson ? 'Paste a Holvane deck JSON export' : EXAMPLE}
        />
      </FormFields>
      <Button
        variant="main"
        className="sm:justify-self-start"
        busy={save.isPending}
        disabled={!form.text.trim()}
        onClick={() => save.mutate({ form, isJson })}
      >
        <UploadIcon aria-hidden /> Save deck
      </Button>
    </>
  )
}
