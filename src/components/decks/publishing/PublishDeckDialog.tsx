/*
 * Asks for the details of a public snapshot and starts publishing or updating it. The dialog is
 * fully controlled by the publishing prop: it holds the open state, the field values, the result
 * of the legality check and the handlers. Edits go out through changeFields and come back as new
 * field values, and the main button calls publish. A separate hint tells signed-out users to sign
 * in.
 */
import { Link } from '@tanstack/react-router'
import { EyeIcon, EyeOffIcon, GlobeIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Checkbox } from '@/components/ui/checkbox'
import { ChoiceField } from '@/components/ui/choice-field'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Input } from '@/components/ui/input'
import { Notice } from '@/components/ui/notice'
import { Textarea } from '@/components/ui/textarea'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { DECK_FORMATS } from '@/lib/decks/publishing/publish-request'
import { MAX_DECK_NAME, MAX_DECK_NOTES } from '@/lib/decks/publishing/saved-deck'
import type { Publishing } from '@/lib/decks/publishing/use-publishing'

/**
 * Nothing in here opens the dialog, so a change of its open state can only be a request to close,
 * and closeDialog can serve as the handler.
 */
export function PublishDeckDialog({ publishing }: { publishing: Publishing }) {
  // An illegal deck disables the main button and lists the reasons, whose texts are also the React
  // keys and so must differ from each other. The fields stay editable meanwhile. While
  // isPublishing is true, the fields are told that they are being sent, Cancel is disabled and the
  // main button is busy.
  const { isPublished, isPublishing, check } = publishing
  // Used as both the label and the busy label, so the wording stays the same while sending.
  const action = isPublished ? 'Update Published' : 'Publish Deck'
  return (
    <Dialog open={publishing.isOpen} onOpenChange={publishing.closeDialog}>
      <DialogContent
        title={isPublished ? 'Update Published Version' : 'Publish Deck to Community?'}
        description="Your deck becomes visible to other Holvane users and may contribute to Meta insights, Holvane Core, Popular Tech Choices, and public deck statistics. A snapshot is saved — your editable private deck stays separate."
      >
        <DialogBody>
          {!check.legal && (
            <Notice tone="bad">
              <p className="font-semibold">Deck is not publishable</p>
              <ul className="list-disc pl-4">
                {check.errors.map((error) => (
                  <li key={error}>{error}</li>
                ))}
              </ul>
            </Notice>
          )}
          <SignInHint />
          <FormFields isSending={isPublishing}>
            <SnapshotFields publishing={publishing} />
          </FormFields>
        </DialogBody>
        <DialogFooter className="*:px-3">
          <Button disabled={isPublishing} onClick={publishing.closeDialog}>
            Cancel
          </Button>
          <Button
            variant="main"
            className="whitespace-nowrap"
            disabled={!check.legal}
            busy={isPublishing}
            busyLabel={action}
            onClick={publishing.publish}
          >
            <GlobeIcon aria-hidden /> {action}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}

function SignInHint() {
  const { user, loading } = useAuth()
  // Until the session has loaded, a missing user doesn't mean signed out. Without the loading
  // check, signed-in users would briefly see the hint.
  if (user || loading) return null
  return (
    <Notice>
      <Link to="/login" search={{ redirect: '/tools/deck-builder' }} className="link underline">
        Sign in
      </Link>{' '}
      to publish. Your deck waits here.
    </Notice>
  )
}

/**
 * Each control passes only the field it changed, such as { name: 'My deck' }, so changeFields must
 * merge it into the others. Tags stay a single text here and are not split. The maxLength limits
 * apply to what the user types; a longer text set from state would still be shown whole.
 */
function SnapshotFields({ publishing: { fields, changeFields } }: { publishing: Publishing }) {
  // The name starts with a capital because JSX would treat a lowercase one as an HTML tag.
  const AnonymityIcon = fields.isAnonymous ? EyeOffIcon : EyeIcon
  return (
    <>
      <Field label="Deck name">
        <Input
          maxLength={MAX_DECK_NAME}
          value={fields.name}
          onChange={(event) => changeFields({ name: event.target.value })}
        />
      </Field>
      <Field label="Description / Notes">
        <Textarea
          maxLength={MAX_DECK_NOTES}
          placeholder="How the deck plays, win conditions, tech choices…"
          value={fields.notes}
          onChange={(event) => changeFields({ notes: event.target.value })}
        />
      </Field>
      <div className="grid grid-cols-[7.5rem_1fr] gap-3">
        <ChoiceField
          label="Format"
          choices={DECK_FORMATS}
          value={fields.format}
          onChange={(format) => changeFields({ format })}
        />
        <Field label="Tags">
          <Input
            placeholder="aggro, control, …"
            value={fields.tags}
            onChange={(event) => changeFields({ tags: event.target.value })}
          />
        </Field>
      </div>
      <Checkbox
        checked={fields.isAnonymous}
        onChange={(event) => changeFields({ isAnonymous: event.target.checked })}
        label={
          <>
            Publish anonymously (hide my username){' '}
            <AnonymityIcon aria-hidden className="inline size-4 text-ink-soft" />
          </>
        }
      />
    </>
  )
}
