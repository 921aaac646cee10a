/*
 * Provides the inputs of the form for an LF post in two groups: what the card is, and on what
 * terms it is wanted. Both groups work on the one form object their parent passes in, so they hold
 * no values of their own, and whatever is typed is there when the parent submits. The title does
 * extra work: a suggestion is derived from it, fills in game, category and language under certain
 * conditions, and feeds the hint and the metadata panel.
 */
import { PickedPhoto } from '@/components/community/PickedPhoto'
import { SmartMetadataPanel } from '@/components/listings/SmartMetadataPanel'
import { SmartTitleHint } from '@/components/listings/SmartTitleHint'
import { ChoiceField } from '@/components/ui/choice-field'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Panel } from '@/components/ui/panel'
import { PesoField } from '@/components/ui/peso-field'
import { Switch } from '@/components/ui/switch'
import { Textarea } from '@/components/ui/textarea'
import {
  CONDITIONS,
  GAMES,
  GRADING_COMPANIES,
  LANGUAGES,
  LF_CATEGORIES,
  PH_LOCATIONS,
} from '@/data/marketplace'
import type { LfForm } from '@/lib/community/lf/lf-form'
import { toLfCategory, toListingCategory } from '@/lib/community/lf/lf-post'
import type { FormValues } from '@/lib/community/use-form-values'
import { useTitleSuggestion } from '@/lib/listings/use-title-suggestion'

type FieldsProps = { form: FormValues<LfForm> }

/**
 * Two columns, falling to one below a width of 22rem. Both groups share it so that their fields
 * line up.
 */
const gridClass = 'grid grid-cols-2 gap-x-2.5 gap-y-4 max-[22rem]:grid-cols-1'

export function LFItemFields({ form }: FieldsProps) {
  const { values, chosenByHand, change } = form
  // Applies what the title suggests without overruling the member: a field in chosenByHand is left
  // alone. Game has a further condition, that it is still empty, so a later suggestion can't
  // replace one already filled in. Category and language can keep following the title until they
  // are chosen by hand. With a game set and nothing chosen by hand, a suggestion of all three
  // changes just category and language.
  const suggestion = useTitleSuggestion(values.title, ({ game, category, language }) => {
    if (game && !values.game && !chosenByHand.has('game')) change({ game })
    // Suggestions use listing categories, so the value is converted before it goes into this form,
    // whose choices are LF_CATEGORIES.
    if (category && !chosenByHand.has('category')) change({ category: toLfCategory(category) })
    if (language && !chosenByHand.has('language')) change({ language })
  })
  // The panel wants a listing category, the reverse of the conversion above. Where an LF category
  // has no listing counterpart, ?? passes the LF value itself. The title's limit of 120 is also
  // applied by LFNewPage when it prefills the title, so change both together. The image is a file
  // rather than text, a choice or a flag, so it is set through change directly.
  return (
    <>
      <Field label="Title *" required>
        <Input
          maxLength={120}
          placeholder="e.g. LF Charizard ex 199/165 SAR Japanese"
          {...form.text('title')}
        />
      </Field>
      <SmartTitleHint suggestion={suggestion} />
      <SmartMetadataPanel
        title={values.title}
        suggestion={suggestion}
        game={values.game}
        category={toListingCategory(values.category) ?? values.category}
        language={values.language}
      />
      <div className={gridClass}>
        <ChoiceField
          label="Game *"
          required
          placeholder="Pick a game"
          choices={GAMES}
          {...form.choice('game')}
        />
        <ChoiceField
          label="Category *"
          required
          placeholder="Pick category"
          choices={LF_CATEGORIES}
          {...form.choice('category')}
        />
        <ChoiceField label="Language" choices={LANGUAGES} {...form.choice('language')} />
        <ChoiceField
          label="Location"
          placeholder="Optional"
          choices={PH_LOCATIONS}
          {...form.choice('location')}
        />
      </div>
      <Field label="Description">
        <Textarea
          rows={4}
          maxLength={1500}
          placeholder="Add any details: variants, set, accepted alts, etc."
          {...form.text('description')}
        />
      </Field>
      <div className="grid w-32 grid-cols-1 gap-1.5">
        <p className="font-semibold text-sm">Reference image</p>
        <PickedPhoto
          label="Reference image"
          emptyText="Add reference image"
          file={values.image}
          onChange={(image) => change({ image })}
        />
      </div>
    </>
  )
}

/**
 * Nothing in this group is marked as required. The budget amounts are bound with form.text like
 * ordinary text, and the switches with form.flag. Each binding is spread last, so its props win
 * over those written before it.
 */
export function LFTermsFields({ form }: FieldsProps) {
  return (
    <>
      <div className={gridClass}>
        <PesoField label="Budget min (₱)" placeholder="0" {...form.text('budget_min')} />
        <PesoField label="Budget max (₱)" placeholder="0" {...form.text('budget_max')} />
        <ChoiceField
          label="Preferred condition"
          placeholder="Any"
          choices={CONDITIONS}
          {...form.choice('preferred_condition')}
        />
        <ChoiceField
          label="Grading company"
          placeholder="Any"
          choices={GRADING_COMPANIES}
          {...form.choice('preferred_grading_company')}
        />
      </div>
      <Field label="Preferred grade">
        <Input maxLength={50} placeholder="e.g. 10, 9.5" {...form.text('preferred_grade')} />
      </Field>
      <Panel className="py-1.5">
        <Switch label="Meetup available" {...form.flag('meetup_available')} />
        <Switch label="Shipping accepted" {...form.flag('shipping_accepted')} />
        <Switch label="Urgent" {...form.flag('urgent')} />
        <Switch label="Cash Ready" {...form.flag('cash_ready')} />
        <Switch label="Bounty Active" {...form.flag('bounty_active')} />
      </Panel>
    </>
  )
}
