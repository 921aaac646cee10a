import type { ReactNode } from 'react'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Panel } from '@/components/ui/panel'
import { Switch } from '@/components/ui/switch'
import { ToggleChips } from '@/components/ui/toggle-chips'
import { COURIERS, PH_LOCATIONS } from '@/data/marketplace'
import type { SellerPrefs } from '@/lib/listings/seller-prefs'

type SellingTermsFieldsProps = {
  terms: SellerPrefs
  onChange: (terms: SellerPrefs) => void
  locationsLabel: string
}

type TermSwitch = { key: Exclude<keyof SellerPrefs, 'shipping_notes' | 'meetup_locations'>; label: string }

const PAYMENT: TermSwitch[] = [
  { key: 'gcash_accepted', label: 'GCash accepted' },
  { key: 'maya_accepted', label: 'Maya accepted' },
  { key: 'downpayment_accepted', label: 'Downpayment accepted' },
  { key: 'reservation_available', label: 'Reservation available' },
  { key: 'show_sold_price', label: 'Show final sold price publicly' },
]
const DELIVERY: TermSwitch[] = [...COURIERS, { key: 'same_day_delivery', label: 'Same-day delivery' }]

/** A seller's terms of payment and delivery. Fields that a switch hides keep their values. */
export function SellingTermsFields({ terms, onChange, locationsLabel }: SellingTermsFieldsProps) {
  const change = (changes: Partial<SellerPrefs>) => onChange({ ...terms, ...changes })
  const showSwitch = ({ key, label }: TermSwitch) => (
    <Switch
      key={key}
      label={label}
      checked={terms[key]}
      onChange={(event) => change({ [key]: event.target.checked })}
    />
  )
  return (
    <>
      <TermGroup title="Payment methods">{PAYMENT.map(showSwitch)}</TermGroup>
      <TermGroup title="Shipping & delivery">
        {showSwitch({ key: 'shipping_available', label: 'Shipping available' })}
        {terms.shipping_available && (
          <>
            {DELIVERY.map(showSwitch)}
            <Field label="Shipping notes" className="mt-2 mb-1">
              <Input
                value={terms.shipping_notes}
                placeholder="e.g. ₱150 LBC nationwide, free pickup"
                maxLength={1000}
                onChange={(event) => change({ shipping_notes: event.target.value })}
              />
            </Field>
          </>
        )}
      </TermGroup>
      <TermGroup>
        {showSwitch({ key: 'meetup_available', label: 'Meet-up available' })}
        {terms.meetup_available && (
          <Field label={locationsLabel} className="mt-1 mb-1.5 gap-2.5">
            <ToggleChips
              choices={PH_LOCATIONS}
              chosen={terms.meetup_locations}
              onChange={(meetup_locations) => change({ meetup_locations })}
            />
          </Field>
        )}
      </TermGroup>
    </>
  )
}

function TermGroup({ title, children }: { title?: string; children: ReactNode }) {
  return (
    <Panel asChild className="min-w-0 py-2">
      <fieldset aria-label={title}>
        {title && <h3 className="py-1.5">{title}</h3>}
        {children}
      </fieldset>
    </Panel>
  )
}
