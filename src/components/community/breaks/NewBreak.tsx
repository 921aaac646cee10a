/*
 * Lets an approved breaker post a live break, behind two gates: SignedInOnly supplies the user id,
 * then BreakersOnly asks whether that member is a breaker. Only a true answer mounts GoLiveForm;
 * other outcomes lead to placeholders, a retry or a link to apply. The form keeps its values
 * locally and hands them on submit to a mutation, which checks them, starts the break, refreshes
 * the break queries and moves on to the feed.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { Link, useNavigate } from '@tanstack/react-router'
import { RadioIcon } from 'lucide-react'
import type { FormEvent } from 'react'
import { PageHeading } from '@/components/community/PageHeading'
import { SignedInOnly } from '@/components/community/SignedInOnly'
import { BackLink } from '@/components/ui/back-link'
import { Button } from '@/components/ui/button'
import { ChoiceField } from '@/components/ui/choice-field'
import { EmptyState } from '@/components/ui/empty-state'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Input } from '@/components/ui/input'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import { Textarea } from '@/components/ui/textarea'
import { usePageSignal } from '@/lib/app/router/use-page-signal'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { checkBreak, EMPTY_BREAK } from '@/lib/community/breaks/break-forms'
import { isBreakerQuery, refreshBreaks, startBreak } from '@/lib/community/breaks/break-queries'
import { BREAK_GAMES, DURATIONS, PLATFORM_CHOICES } from '@/lib/community/breaks/break-terms'
import { useFormValues } from '@/lib/community/use-form-values'

export function NewBreak() {
  return (
    <div className="grid grid-cols-1 gap-4">
      <BackLink to="/breaks">Back to Breaks</BackLink>
      <SignedInOnly redirect="/breaks/new">{(userId) => <BreakersOnly userId={userId} />}</SignedInOnly>
    </div>
  )
}

function BreakersOnly({ userId }: { userId: string }) {
  // Always refetched, since the cached result must not turn away a member who was approved a moment ago.
  const { data: isBreaker, isFetching, refetch } = useQuery({ ...isBreakerQuery(userId), staleTime: 0 })
  // A cached true shows the form at once, even while the refetch is running. A cached false falls
  // through to the placeholders until the refetch ends.
  if (isBreaker) return <GoLiveForm breakerId={userId} />
  if (isFetching) return <Placeholders count={1} className="h-96" />
  // Reached with undefined only when nothing is being fetched and no earlier result exists, for
  // example after a failed first request. If a refetch fails but a false is cached, the refusal
  // below is shown instead.
  if (isBreaker === undefined) return <QueryError onRetry={refetch} />
  return (
    <EmptyState
      icon={RadioIcon}
      title="Breaker access required"
      action={
        <Button asChild variant="main">
          <Link to="/breaks/apply">Apply as Breaker</Link>
        </Button>
      }
    >
      Holvane Breaks is curated. Apply to become an approved breaker before going live.
    </EmptyState>
  )
}

function GoLiveForm({ breakerId }: { breakerId: string }) {
  const queryClient = useQueryClient()
  const navigate = useNavigate()
  const pageSignal = usePageSignal()
  const form = useFormValues(EMPTY_BREAK)
  const goLive = useSaveRow({
    // The clock is read when the mutation runs, not at render, so a form left open for an hour is
    // still checked against the current time.
    mutationFn: async (values: typeof EMPTY_BREAK, row) =>
      startBreak(row, breakerId, checkBreak(values, Date.now())),
    success: "You're live!",
    onMutate: pageSignal,
    // The third argument is what pageSignal returned in onMutate. Once it is aborted the redirect
    // is skipped, but the refresh still runs, since the break exists either way.
    onSuccess: async (_data, _variables, signal) => {
      // Not awaited, so the move to the feed doesn't wait for the refresh.
      void refreshBreaks(queryClient)
      // Replaces the form's history entry, so that the back button doesn't return to a form
      // already sent.
      if (!signal.aborted) await navigate({ to: '/breaks', replace: true })
    },
  })

  function submit(event: FormEvent) {
    // Stops the browser's own submit, which would load a new page and drop the mutation.
    event.preventDefault()
    goLive.mutate(form.values)
  }

  return (
    <form onSubmit={submit} className="grid grid-cols-1 gap-4">
      <PageHeading title="Go Live" mark={<RadioIcon className="text-bad" />}>
        Post your live break to the Holvane Breaks feed.
      </PageHeading>
      <FormFields isSending={goLive.isPending}>
        <Field label="Stream title">
          <Input required maxLength={120} {...form.text('title')} />
        </Field>
        <div className="grid grid-cols-2 gap-2.5">
          <ChoiceField label="Platform" choices={PLATFORM_CHOICES} {...form.choice('platform')} />
          <ChoiceField label="Game" choices={BREAK_GAMES} {...form.choice('game')} />
        </div>
        <Field label="Live stream URL">
          <Input type="url" required placeholder="https://…" {...form.text('stream_url')} />
        </Field>
        <ChoiceField label="Estimated duration" choices={DURATIONS} {...form.choice('hours')} />
        <Field label="Thumbnail URL (optional)">
          <Input type="url" {...form.text('thumbnail_url')} />
        </Field>
        <Field label="Description (optional)">
          <Textarea rows={3} maxLength={500} {...form.text('description')} />
        </Field>
      </FormFields>
      <Button type="submit" variant="main" busy={goLive.isPending} busyLabel="Going live…">
        Go Live
      </Button>
    </form>
  )
}
