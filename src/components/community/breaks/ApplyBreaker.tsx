/*
 * Lets a signed-in member apply to become a breaker, or see how an earlier application stands. One
 * query on the member's application decides which of the two appears. Sending the form refetches
 * that query, and the row that comes back replaces the form with the status view. No separate
 * "submitted" flag is kept, so a reload lands on the same screen.
 */
import { useQuery } from '@tanstack/react-query'
import { ShieldCheckIcon, SparklesIcon } from 'lucide-react'
import type { FormEvent } from 'react'
import { PageHeading } from '@/components/community/PageHeading'
import { SignedInOnly } from '@/components/community/SignedInOnly'
import { BackLink } from '@/components/ui/back-link'
import { Button } from '@/components/ui/button'
import { ChoiceField } from '@/components/ui/choice-field'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Input } from '@/components/ui/input'
import { Panel } from '@/components/ui/panel'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import { Textarea } from '@/components/ui/textarea'
import { ToggleChips } from '@/components/ui/toggle-chips'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { checkApplication, EMPTY_APPLICATION } from '@/lib/community/breaks/break-forms'
import { applicationQuery, sendApplication } from '@/lib/community/breaks/break-queries'
import { APPLICATION_GAMES, PLATFORM_CHOICES } from '@/lib/community/breaks/break-terms'
import { useFormValues } from '@/lib/community/use-form-values'
import { StatusView } from './StatusView'

/**
 * SignedInOnly hands the user id to its child function, so everything below it can take the id as
 * a plain string and needs no check for a missing user.
 */
export function ApplyBreaker() {
  return (
    <div className="grid grid-cols-1 gap-4">
      <BackLink to="/breaks">Back to Breaks</BackLink>
      <SignedInOnly redirect="/breaks/apply">{(userId) => <Application userId={userId} />}</SignedInOnly>
    </div>
  )
}

/**
 * The order of the checks carries meaning: undefined data after loading means the query failed,
 * while null is a successful answer that no application exists. Merging the two into one falsy
 * check would offer an empty form to someone whose application merely failed to load.
 */
function Application({ userId }: { userId: string }) {
  const { data: application, isPending, refetch } = useQuery(applicationQuery(userId))
  if (isPending) return <Placeholders count={1} className="h-96" />
  // If a later refetch fails, the earlier data is kept, so this error replaces the page only when
  // nothing was ever loaded.
  if (application === undefined) return <QueryError onRetry={refetch} />
  if (application === null) return <ApplicationForm userId={userId} onSent={refetch} />
  return <StatusView app={application} onReapply={refetch} />
}

/**
 * Holds the typed values until they are sent. onSent is the refetch of the application query,
 * which is what takes this form off the screen.
 */
function ApplicationForm({ userId, onSent }: { userId: string; onSent: () => unknown }) {
  const form = useFormValues(EMPTY_APPLICATION)
  const send = useSaveRow({
    // The check runs inside the async function, so an error thrown by checkApplication becomes a
    // failed mutation and not an exception in the submit handler. user_id comes after the spread,
    // so the signed-in member's id wins over a field of that name in the checked values.
    mutationFn: async (values: typeof EMPTY_APPLICATION, row) =>
      sendApplication(row, { ...checkApplication(values), user_id: userId }),
    success: "Application submitted — we'll be in touch soon",
    isFinal: true,
    onSuccess: onSent,
  })

  // Runs after the browser's own checks (required, type="url", min) have passed, since a form that
  // fails them fires no submit event.
  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and reload the page, losing the typed
    // values.
    event.preventDefault()
    send.mutate(form.values)
  }

  // The bio limit stands in two places that have to change together: maxLength stops the typing at
  // 500, and the hint shows the count, so a bio of 120 characters reads "120/500". The games are
  // chips and change the form values directly through form.change, where the inputs spread the
  // props from form.text.
  return (
    <form onSubmit={submit} className="grid grid-cols-1 gap-4">
      <PageHeading title="Apply as Breaker" mark={<SparklesIcon />}>
        Holvane Breaks is a curated, collector-first community. Tell us about your breaks and we'll review
        your application.
      </PageHeading>
      <Expectations />
      <FormFields isSending={send.isPending}>
        <Field label="Breaker / Store name">
          <Input required maxLength={80} {...form.text('breaker_name')} />
        </Field>
        <div className="grid grid-cols-2 items-end gap-2.5">
          <ChoiceField label="Primary platform" choices={PLATFORM_CHOICES} {...form.choice('platform')} />
          <Field label="Follower count (optional)">
            <Input
              type="number"
              inputMode="numeric"
              min={0}
              placeholder="e.g. 1200"
              {...form.text('follower_count')}
            />
          </Field>
        </div>
        <Field label="Main live page / profile URL">
          <Input type="url" required placeholder="https://…" {...form.text('profile_url')} />
        </Field>
        <Field label="Games you break">
          <ToggleChips
            choices={APPLICATION_GAMES}
            chosen={form.values.games}
            onChange={(games) => form.change({ games })}
          />
        </Field>
        <Field label="Sample stream / video link (optional)">
          <Input type="url" placeholder="Link to a recent break" {...form.text('sample_url')} />
        </Field>
        <Field label="Short breaker bio" hint={`${form.values.bio.length}/500`}>
          <Textarea
            required
            rows={4}
            maxLength={500}
            placeholder="What do you break, how often, and what makes your breaks worth watching?"
            {...form.text('bio')}
          />
        </Field>
      </FormFields>
      <Button type="submit" variant="main" busy={send.isPending} busyLabel="Submitting…">
        Submit Application
      </Button>
    </form>
  )
}

/**
 * Fixed text shown above the fields, so applicants read the rules before they fill anything in.
 */
function Expectations() {
  return (
    <Panel>
      <h2 className="flex items-center gap-2 text-base">
        <ShieldCheckIcon aria-hidden className="size-5 text-gold" />
        Breaker quality expectations
      </h2>
      <ul className="mt-2 grid list-disc gap-1 pl-5 text-ink-soft text-md marker:text-gold">
        <li>Be respectful and represent card condition honestly.</li>
        <li>No misleading claims, fake breaks, or scam behavior.</li>
        <li>Maintain Holvane community standards on every stream.</li>
      </ul>
    </Panel>
  )
}
