import { type FormEvent, useEffect, useRef } from 'react'
import { ContextualTip } from '@/components/accounts/onboarding/ContextualTip'
import { ProgressSteps } from '@/components/ui/progress-steps'
import { CATEGORIES, GAMES } from '@/data/marketplace'
import { usePageSignal } from '@/lib/app/router/use-page-signal'
import { assignRoles } from '@/lib/listings/photos/listing-photos'
import { type ListingPhotosState, useListingPhotos } from '@/lib/listings/photos/use-listing-photos'
import { findMissing } from '@/lib/listings/sell/sell-fields'
import { setByHand } from '@/lib/listings/sell/sell-form'
import type { SellPrefill } from '@/lib/listings/sell/sell-prefill'
import { type SellFormState, useSellForm } from '@/lib/listings/sell/use-sell-form'
import { useSubmitListing } from '@/lib/listings/sell/use-submit-listing'
import { BackPhotoNotice } from './BackPhotoNotice'
import { ChoiceGrid } from './ChoiceGrid'
import { DetailsStep } from './DetailsStep'
import { LeaveGuard } from './LeaveGuard'
import { PhotosStep } from './PhotosStep'
import { PriceStep } from './PriceStep'
import { ReviewStep } from './ReviewStep'
import { SellBar } from './SellBar'
import { StepChips } from './StepChips'
import { STEPS } from './steps'
import { useSellStep } from './use-sell-step'

type SellWizardProps = {
  userId: string
  link: SellPrefill
  /** Replaces the wizard with an empty one. */
  onRestart: () => void
}

/** The form for a new listing: from a photo to the submission for approval, in six steps. */
export function SellWizard({ userId, link, onRestart }: SellWizardProps) {
  const sell = useSellForm(userId, link)
  const pictures = useListingPhotos()
  const submission = useSubmitListing(userId, sell, pictures)
  const pageSignal = usePageSignal()
  const [step, goTo, isLeaving] = useSellStep()
  const isLast = step === STEPS.length - 1
  const isSubmitting = submission.isPending || submission.isSuccess
  const { key, label, icon: Icon } = STEPS[step]!
  const missing = findMissing(key, sell.form, pictures)

  // Moves focus to the heading of each new step, so that screen readers and the keyboard continue there.
  const heading = useRef<HTMLHeadingElement>(null)
  const shownStep = useRef(step)
  useEffect(() => {
    if (shownStep.current !== step) heading.current?.focus({ preventScroll: true })
    shownStep.current = step
  }, [step])

  // Back, pressed before the seller's listings have loaded, leads here again. This listing is submitted.
  const isBack = submission.isSuccess && !isLeaving
  useEffect(() => {
    if (isBack) onRestart()
  }, [isBack, onRestart])

  function goOn(event: FormEvent) {
    event.preventDefault()
    // All steps are checked, since the browser's Forward button can skip an incomplete one.
    const firstOpen = STEPS.findIndex((one) => findMissing(one.key, sell.form, pictures).length > 0)
    if (!isLast) goTo(step + 1)
    else if (firstOpen !== -1) goTo(firstOpen)
    else if (!isSubmitting) submission.mutate(pageSignal())
  }

  const backPhotoNotice = (
    <BackPhotoNotice photos={pictures.photos} category={sell.form.category} onAdd={() => goTo(0)} />
  )
  return (
    <form noValidate onSubmit={goOn} className="grid grid-cols-1 gap-4 pb-8">
      <div>
        <h1>
          Create <span className="text-gold">Listing</span>
        </h1>
        <p className="text-ink-soft text-md">
          Step {step + 1} of {STEPS.length} — {label}
        </p>
      </div>
      <ContextualTip storageKey="tip.sell">
        Holvane supports meetup, shipping, offers, and verified sales — buyer confirmation protects both
        sides.
      </ContextualTip>
      <div className="grid gap-2">
        <ProgressSteps current={step + 1} total={STEPS.length} />
        <StepChips step={step} onOpen={goTo} />
      </div>
      <section className="grid grid-cols-1 gap-4">
        <h2 ref={heading} tabIndex={-1} className="flex items-center gap-2 outline-none">
          <Icon aria-hidden className="size-5 text-gold" />
          {label}
        </h2>
        {isLast && backPhotoNotice}
        <StepContent step={key} sell={sell} pictures={pictures} />
        {key === 'category' && backPhotoNotice}
      </section>
      <SellBar step={step} isSubmitting={isSubmitting} missing={missing} onBack={() => goTo(step - 1)} />
      <LeaveGuard isActive={pictures.photos.length > 0 && !submission.isSuccess} />
    </form>
  )
}

type StepContentProps = {
  step: (typeof STEPS)[number]['key']
  sell: SellFormState
  pictures: ListingPhotosState
}

function StepContent({ step, sell, pictures }: StepContentProps) {
  const { form, change } = sell

  function pickCategory(category: string) {
    change((form) => setByHand(form, 'category', category))
    // The roles depend on the category: for a card, the second photo shows its back; for other items, it is
    // an extra.
    pictures.onPhotosChange(assignRoles(pictures.photos, category))
  }

  switch (step) {
    case 'photos':
      return <PhotosStep state={pictures} category={form.category} title={form.title} price={form.price} />
    case 'category':
      return <ChoiceGrid label="Category" choices={CATEGORIES} value={form.category} onPick={pickCategory} />
    case 'game':
      return (
        <ChoiceGrid
          label="Game"
          choices={GAMES}
          value={form.game}
          onPick={(game) => change((form) => setByHand(form, 'game', game))}
        />
      )
    case 'details':
      return <DetailsStep sell={sell} />
    case 'price':
      return <PriceStep sell={sell} />
    case 'review':
      return <ReviewStep sell={sell} pictures={pictures} />
  }
}
