import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { RadioCards } from '@/components/ui/radio-cards'
import { Switch } from '@/components/ui/switch'
import { Textarea } from '@/components/ui/textarea'
import { SHARE_LIMITS, type ShareSettings } from '@/lib/collector/portfolio/share/share-settings'
import { PortfolioPrice } from '../HoldingFields'
import { type DraftProps, ShareSection } from './ShareSection'

const MODES = [
  { value: 'sellout', label: 'Sellout' },
  { value: 'showcase', label: 'Showcase' },
] as const

const MODE_HINTS = {
  sellout: 'Create a buyer-friendly list of selected cards with estimated references.',
  showcase: 'Share your collection as a read-only display.',
}

const BUYER_TOGGLES = [
  ['showTotalValue', 'Show total estimated value'],
  ['showGameBreakdown', 'Show game breakdown'],
  ['showItemReferenceValues', 'Show individual prices'],
  ['showSlabs', 'Show graded items'],
  ['showItemMeta', 'Show condition / language'],
  ['showOwnerName', 'Show owner display name'],
] as const

const ADVANCED_TOGGLES = [
  ['showCostBasis', 'Show cost basis'],
  ['showGainLoss', 'Show gain / loss'],
  ['showUsernameLink', 'Show Holvane profile link'],
  ['showUnpriced', 'Include unpriced items'],
] as const

export function ModeSection({ draft, onChange, isNew }: DraftProps & { isNew: boolean }) {
  return (
    <ShareSection title="Mode">
      <RadioCards
        aria-label="Mode"
        className="grid-cols-2"
        options={MODES}
        value={draft.mode}
        onValueChange={(mode) => onChange({ mode, ...(isNew && { contactEnabled: mode === 'sellout' }) })}
      />
      <p className="text-ink-soft text-sm">{MODE_HINTS[draft.mode]}</p>
    </ShareSection>
  )
}

export function BuyerViewSection(form: DraftProps) {
  return (
    <ShareSection title="Buyer view" startsClosed>
      <div>
        {BUYER_TOGGLES.map(([flag, label]) => (
          <SettingSwitch key={flag} flag={flag} label={label} {...form} />
        ))}
        {form.draft.mode === 'sellout' && (
          <Switch
            label="Show Contact Seller button"
            description={'Needs your Holvane profile link, under "Advanced privacy".'}
            {...bindSwitch(form, 'contactEnabled')}
          />
        )}
      </div>
    </ShareSection>
  )
}

export function DetailsSection(form: DraftProps) {
  const { draft, onChange } = form
  return (
    <ShareSection title="Optional details">
      <Field label="Share title">
        <Input placeholder="Selling my Pokémon and One Piece collection" {...bindText(form, 'title')} />
      </Field>
      <Field label="Seller note">
        <Textarea
          rows={2}
          placeholder="Open to buyout offers. Message me for exact availability."
          {...bindText(form, 'sellerNote')}
        />
      </Field>
      {draft.mode === 'sellout' && (
        <>
          <PortfolioPrice
            label="Asking price (₱)"
            placeholder="e.g. 25000"
            value={draft.askingPrice}
            onChange={(askingPrice) => onChange({ askingPrice })}
          />
          <div>
            <Switch label="Willing to sell individually" {...bindSwitch(form, 'sellIndividually')} />
            <Switch label="Willing to sell as bundle" {...bindSwitch(form, 'sellAsBundle')} />
          </div>
          <Field
            label="Custom contact note"
            hint={
              draft.contactEnabled &&
              !draft.settings.showUsernameLink &&
              'Say how buyers can reach you, or show your Holvane profile link.'
            }
          >
            <Textarea
              rows={2}
              placeholder="Message me on Holvane or via Messenger linked on my profile."
              {...bindText(form, 'contactNote')}
            />
          </Field>
        </>
      )}
    </ShareSection>
  )
}

export function PrivacySection(form: DraftProps) {
  return (
    <ShareSection title="Advanced privacy" startsClosed>
      <p className="text-ink-soft text-sm">
        Off by default. Only enable if you trust who you share the link with.
      </p>
      <div>
        {ADVANCED_TOGGLES.map(([flag, label]) => (
          <SettingSwitch
            key={flag}
            flag={flag}
            label={
              <>
                {label} <Badge>private</Badge>
              </>
            }
            {...form}
          />
        ))}
      </div>
    </ShareSection>
  )
}

function SettingSwitch({
  flag,
  label,
  draft,
  onChange,
}: DraftProps & { flag: keyof ShareSettings; label: ReactNode }) {
  return (
    <Switch
      label={label}
      checked={draft.settings[flag]}
      onChange={(event) => onChange({ settings: { ...draft.settings, [flag]: event.target.checked } })}
    />
  )
}

const bindSwitch = (
  { draft, onChange }: DraftProps,
  key: 'contactEnabled' | 'sellIndividually' | 'sellAsBundle',
) => ({
  checked: draft[key],
  onChange: () => onChange({ [key]: !draft[key] }),
})

const bindText = ({ draft, onChange }: DraftProps, key: keyof typeof SHARE_LIMITS) => ({
  value: draft[key],
  maxLength: SHARE_LIMITS[key],
  onChange: (event: { target: { value: string } }) => onChange({ [key]: event.target.value }),
})
