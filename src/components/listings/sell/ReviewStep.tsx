import type { ReactNode } from 'react'
import { MarketReferenceCard } from '@/components/catalogue/market-reference/MarketReferenceCard'
import { LanguageBadge } from '@/components/listings/LanguageBadge'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { CATEGORIES, CONDITIONS, GAMES, LANGUAGE_REQUIRED_CATEGORIES, LANGUAGES } from '@/data/marketplace'
import { formatPrice } from '@/lib/base/format-price'
import { labelOf } from '@/lib/listings/labels'
import { ROLE_LABEL } from '@/lib/listings/photos/listing-photos'
import type { ListingPhotosState } from '@/lib/listings/photos/use-listing-photos'
import { findReference, type SellForm } from '@/lib/listings/sell/sell-form'
import type { SellFormState } from '@/lib/listings/sell/use-sell-form'

type ReviewStepProps = { sell: SellFormState; pictures: ListingPhotosState }

export function ReviewStep({ sell: { form, defaults }, pictures }: ReviewStepProps) {
  const [, ...morePhotos] = pictures.photos
  return (
    <div className="grid grid-cols-1 gap-4">
      <MarketplacePreview form={form} thumbnail={pictures.thumbnail?.url} />
      {morePhotos.length > 0 && (
        <section className="grid gap-2">
          <h3>Additional photos</h3>
          <ul className="grid grid-cols-4 gap-2">
            {morePhotos.map(({ url, role }) => (
              <li key={url}>
                <img
                  src={url}
                  alt={ROLE_LABEL[role]}
                  className="aspect-square w-full rounded-sm object-cover"
                />
              </li>
            ))}
          </ul>
        </section>
      )}
      <dl className="grid grid-cols-2 gap-2.5 sm:grid-cols-3">
        {summarize(form).map(([label, value]) => (
          <Panel key={label} className="px-3 py-2">
            <dt className="text-ink-faint text-sm">{label}</dt>
            <dd className="wrap-anywhere font-medium">{value}</dd>
          </Panel>
        ))}
      </dl>
      {findReference(form) && (
        // Read-only, since the price may be based on this reference, which must not change any more.
        <MarketReferenceCard
          variant="compact"
          game={form.game}
          cardId={form.card?.code ?? null}
          variantKey={form.card?.variantKey}
          enabled
          onEnabledChange={() => {}}
        />
      )}
      {form.description.trim() && (
        <section>
          <h3>Description</h3>
          <p className="wrap-anywhere whitespace-pre-line text-ink-soft">{form.description.trim()}</p>
        </section>
      )}
      {defaults.saved && (
        <p className="text-good text-sm">
          {form.isSavingTerms ? '✓ Listing defaults saved' : 'Using your saved listing defaults'}
        </p>
      )}
      <p className="text-ink-soft">
        Your listing will be reviewed by our team before going live. You'll find it in your{' '}
        <strong className="font-semibold text-gold-light">Profile → My Listings</strong>.
      </p>
    </div>
  )
}

function MarketplacePreview({ form, thumbnail }: { form: SellForm; thumbnail: string | undefined }) {
  return (
    <Panel asChild className="grid gap-3">
      <section aria-label="Marketplace preview">
        <p className="text-ink-faint text-sm">Marketplace preview</p>
        <div className="grid grid-cols-[min(9rem,40%)_minmax(0,1fr)] gap-3.5">
          {thumbnail ? (
            <img
              src={thumbnail}
              alt="Listing thumbnail"
              className="aspect-square w-full rounded-sm object-cover"
            />
          ) : (
            <p className="grid aspect-square place-items-center rounded-sm bg-ink/8 text-ink-faint text-sm">
              No thumbnail
            </p>
          )}
          <div className="grid content-center justify-items-start gap-2">
            <h3 className="wrap-anywhere">
              {form.title.trim()}{' '}
              {LANGUAGE_REQUIRED_CATEGORIES.includes(form.category) && (
                <LanguageBadge language={form.language} size="xs" variant="subtle" />
              )}
            </h3>
            <p className="price text-2xl">{formatPrice(form.price)}</p>
            <p className="flex flex-wrap gap-1.5">
              <Badge>{labelOf(GAMES, form.game)}</Badge>
              <Badge>{labelOf(CATEGORIES, form.category)}</Badge>
              <Badge>{labelOf(CONDITIONS, form.condition)}</Badge>
            </p>
          </div>
        </div>
      </section>
    </Panel>
  )
}

function summarize(form: SellForm): [label: string, value: ReactNode][] {
  const isSingle = form.category === 'singles'
  const facts: [string, string | false][] = [
    ['Language', LANGUAGE_REQUIRED_CATEGORIES.includes(form.category) && labelOf(LANGUAGES, form.language)],
    ['Location', form.location],
    ['Set', isSingle && form.setName],
    ['Card #', isSingle && form.cardNumber],
    ['Rarity', isSingle && form.rarity],
    ['Graded', form.category === 'slabs' && form.gradingCompany && `${form.gradingCompany} ${form.grade}`],
    ['Shipping', form.terms.shipping_available ? 'Yes' : 'No'],
    ['Meet-up', form.terms.meetup_available ? 'Yes' : 'No'],
  ]
  return facts.filter(([, value]) => value)
}
