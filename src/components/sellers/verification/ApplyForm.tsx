/*
 * Collects a member's identity documents and details in one draft and sends them as a single
 * application. Each field changes its own part of the draft through `change`, and `FilePicker`
 * fits the photo slot to a file in it. Submitting adds an abort signal and runs the mutation. On
 * success the latest application is refetched first, and only then is the parent told to close the
 * form.
 */
import { useQueryClient } from '@tanstack/react-query'
import { LockIcon } from 'lucide-react'
import { useState } from 'react'
import { PhotoSlot } from '@/components/sellers/PhotoSlot'
import { Button } from '@/components/ui/button'
import { Checkbox } from '@/components/ui/checkbox'
import { ChoiceField } from '@/components/ui/choice-field'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { usePreviewUrl } from '@/components/ui/images/use-preview-url'
import { Input } from '@/components/ui/input'
import { usePageSignal } from '@/lib/app/router/use-page-signal'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { isPhoto, PHOTO_TYPE_ERROR } from '@/lib/base/images/photo-types'
import { toast } from '@/lib/base/toast'
import {
  type ApplicationDraft,
  ID_TYPES,
  latestApplicationQuery,
  submitApplication,
} from '@/lib/sellers/verification/verification-queries'

/**
 * `change` copies instead of altering the draft, so this object stays empty and can start every
 * new form.
 */
const EMPTY: ApplicationDraft = {
  idType: '',
  idPhoto: null,
  selfie: null,
  socialLink: '',
  qrPhoto: null,
  isOfAge: false,
}

export function ApplyForm({
  userId,
  onDone,
  onCancel,
}: {
  userId: string
  onDone: () => void
  onCancel: () => void
}) {
  const queryClient = useQueryClient()
  const pageSignal = usePageSignal()
  const [draft, setDraft] = useState(EMPTY)
  // Merges into the draft of the current render. Two calls in one handler would both start from
  // that draft, and the second would undo the first: `change({ idType })` followed by `change({
  // selfie })` keeps only the selfie. Pass such changes together in one object.
  const change = (changes: Partial<ApplicationDraft>) => setDraft({ ...draft, ...changes })
  const submission = useSaveRow({
    // A mutation takes a single variable, so the signal travels with the draft and is separated
    // again here. `filled` is then the plain draft that `submitApplication` expects.
    mutationFn: ({ signal, ...filled }: ApplicationDraft & { signal: AbortSignal }, row) =>
      submitApplication(row, userId, filled, signal),
    success: "Application submitted — we'll review within a few days.",
    isFinal: true,
    // The order matters. The parent chooses what to show by the latest application, so closing
    // before the refetch would bring back the old status and its apply button for a moment.
    onSuccess: async () => {
      await queryClient.invalidateQueries(latestApplicationQuery(userId))
      onDone()
    },
    // `||` and not `??`, because an error without a message has an empty string there, which
    // should also give the general text.
    onError: (error) => toast.error(error.message || 'Submission failed'),
  })

  // Cancel is disabled while the application is being sent, so the form can't be dismissed halfway
  // through. The file pickers hold their files in the draft, so closing the form discards them
  // along with the other answers.
  return (
    <form
      className="grid grid-cols-1 gap-4"
      onSubmit={(event) => {
        event.preventDefault()
        // The signal is requested on submit, so it belongs to this attempt.
        submission.mutate({ ...draft, signal: pageSignal() })
      }}
    >
      <p className="flex gap-2.5 rounded-sm bg-ink/5 p-3 text-ink-soft text-sm">
        <LockIcon aria-hidden className="mt-0.5 size-4 shrink-0" />
        Files are stored privately. Only Holvane's review team can view them. We never display your ID
        publicly — only a Verified badge.
      </p>
      <FormFields isSending={submission.isPending}>
        <ChoiceField
          // Takes keyboard focus, since the button that opened the form has disappeared.
          autoFocus
          label="ID type"
          placeholder="Choose ID type"
          choices={ID_TYPES}
          value={draft.idType}
          onChange={(idType) => change({ idType })}
        />
        <FilePicker
          label="Government ID photo"
          file={draft.idPhoto}
          onChange={(idPhoto) => change({ idPhoto })}
        />
        <FilePicker
          label="Selfie holding the same ID"
          hint="Face and ID clearly visible."
          file={draft.selfie}
          onChange={(selfie) => change({ selfie })}
        />
        <Field
          label="Social Profile Link"
          hint="Provide a Facebook, Instagram, or TikTok profile link. The profile name should match or reasonably correspond with your submitted ID."
        >
          <Input
            inputMode="url"
            autoCapitalize="none"
            maxLength={500}
            placeholder="Facebook / Instagram / TikTok URL"
            value={draft.socialLink}
            onChange={(event) => change({ socialLink: event.target.value })}
          />
        </Field>
        <FilePicker
          label="GCash QR Photo"
          hint="Upload your GCash QR screenshot/photo. The registered name should match or reasonably correspond with your submitted ID."
          file={draft.qrPhoto}
          onChange={(qrPhoto) => change({ qrPhoto })}
        />
        <Checkbox
          label="I confirm I am of legal age and the documents I uploaded belong to me."
          checked={draft.isOfAge}
          onChange={(event) => change({ isOfAge: event.target.checked })}
        />
      </FormFields>
      <div className="flex gap-2.5 *:px-3.5">
        <Button disabled={submission.isPending} onClick={onCancel}>
          Cancel
        </Button>
        <Button
          type="submit"
          variant="main"
          className="flex-1"
          busy={submission.isPending}
          busyLabel="Submitting…"
        >
          Submit application
        </Button>
      </div>
      <p className="text-ink-faint text-xs">Applications are reviewed by Holvane's verification team.</p>
    </form>
  )
}

/**
 * `null` stands for no file, both as the value and when the applicant removes one.
 */
type FilePickerProps = {
  label: string
  hint?: string
  file: File | null
  onChange: (file: File | null) => void
}

/** Applicants can't read their documents back, so the preview is the file on their device. */
function FilePicker({ label, hint, file, onChange }: FilePickerProps) {
  const preview = usePreviewUrl(file)
  // A file that isn't a photo brings up a message and leaves the earlier choice as it was. The
  // field's label is repeated in the remove button's name, as in "Remove Government ID photo", so
  // that the three pickers can be told apart by ear.
  return (
    <Field label={label} hint={hint}>
      <PhotoSlot
        label="Tap to upload photo"
        clearLabel={`Remove ${label}`}
        url={preview}
        onPick={(photo) => (isPhoto(photo) ? onChange(photo) : toast.error(PHOTO_TYPE_ERROR))}
        onClear={() => onChange(null)}
        className="h-32"
      />
    </Field>
  )
}
