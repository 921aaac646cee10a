import { useMutation } from '@tanstack/react-query'
import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Input } from '@/components/ui/input'
import { Panel } from '@/components/ui/panel'
import { Textarea } from '@/components/ui/textarea'
import { ToggleChips } from '@/components/ui/toggle-chips'
import { COURIERS, GAMES } from '@/data/marketplace'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { findDisplayNameUnlock } from '@/lib/accounts/profile/display-name-rule'
import { saveProfile } from '@/lib/accounts/profile/profile-changes'
import { draftProfile } from '@/lib/accounts/profile/profile-draft'
import type { Tables } from '@/lib/backend/database-types'
import { formatDate } from '@/lib/base/format-date'
import { toast } from '@/lib/base/toast'

type ProfileEditorProps = { profile: Tables<'profiles'>; isOpen: boolean; onSaved: () => void }

/**
 * The form for the user's own profile. It keeps its input while it is closed. It resets when one of its
 * fields changes elsewhere, but not when another part of the profile does.
 */
export function ProfileEditor(props: ProfileEditorProps) {
  return <EditorForm key={JSON.stringify(draftProfile(props.profile))} {...props} />
}

function EditorForm({ profile, isOpen, onSaved }: ProfileEditorProps) {
  const { refreshProfile } = useAuth()
  const [draft, setDraft] = useState(() => draftProfile(profile))
  const change = (changes: Partial<typeof draft>) => setDraft({ ...draft, ...changes })

  const save = useMutation({
    mutationFn: () => saveProfile(profile, draft),
    onSuccess: () => toast.success('Profile updated'),
    onSettled: async (_saved, error) => {
      // Refreshes after errors, too, since the changes may have been saved anyway. Only values that differ
      // from the loaded profile are sent: if it were outdated, changing a name back would send nothing.
      await refreshProfile().catch(() => {})
      // Closes only after the refresh, which resets the form. If the user could reopen it earlier, they would
      // lose their new input.
      if (!error) onSaved()
    },
  })

  function submit(event: FormEvent) {
    event.preventDefault()
    save.mutate()
  }

  return (
    <Panel asChild className="grid gap-4">
      <form hidden={!isOpen} onSubmit={submit}>
        <FormFields isSending={save.isPending}>
          <DisplayNameField
            changedAt={profile.display_name_changed_at}
            value={draft.displayName}
            onChange={(displayName) => change({ displayName })}
          />
          <Field
            label="Username"
            hint="Username is locked to protect marketplace trust. Contact support if you need it changed."
          >
            <Input value={profile.username} readOnly disabled />
          </Field>
          <Field label="Location">
            <Input
              maxLength={200}
              value={draft.location}
              onChange={(event) => change({ location: event.target.value })}
            />
          </Field>
          <Field label="Bio">
            <Textarea
              maxLength={2000}
              value={draft.bio}
              onChange={(event) => change({ bio: event.target.value })}
            />
          </Field>
          <Field label="Preferred meetup area">
            <Input
              maxLength={200}
              placeholder="e.g. Cebu IT Park, BGC Uptown"
              value={draft.meetupArea}
              onChange={(event) => change({ meetupArea: event.target.value })}
            />
          </Field>
          <Field label="Favorite games">
            <ToggleChips
              choices={GAMES}
              chosen={draft.favoriteGames}
              onChange={(favoriteGames) => change({ favoriteGames })}
            />
          </Field>
          <Field label="Preferred shipping">
            <ToggleChips
              choices={COURIERS.map(({ key, label }) => ({ value: key, label }))}
              chosen={draft.shipping}
              onChange={(shipping) => change({ shipping })}
            />
          </Field>
        </FormFields>
        <Button type="submit" variant="main" busy={save.isPending}>
          Save
        </Button>
      </form>
    </Panel>
  )
}

function DisplayNameField({
  changedAt,
  value,
  onChange,
}: {
  changedAt: string | null
  value: string
  onChange: (name: string) => void
}) {
  const unlocksAt = findDisplayNameUnlock(changedAt, Date.now())
  return (
    <Field
      label="Display name"
      hint={
        unlocksAt
          ? `Display name changes are limited to once every 30 days. You can change it again on ${formatDate(unlocksAt)}.`
          : 'Display name changes are limited to protect buyer/seller identity. You can only change it once every 30 days.'
      }
    >
      <Input
        maxLength={50}
        disabled={unlocksAt !== null}
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
    </Field>
  )
}
