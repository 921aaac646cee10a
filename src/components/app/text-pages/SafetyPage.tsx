/*
 * Gives safety advice to buyers: a highlighted warning about scams first, then a list of tips.
 * SafetyPage only puts the two parts in order inside InfoPage; ScamWarning holds its own text, and
 * SafetyTips renders the TIPS array. Everything is static.
 */
import { EyeIcon, FlagIcon, MapPinIcon, MessageCircleIcon, TriangleAlertIcon, WalletIcon } from 'lucide-react'
import { Section } from '@/components/ui/section'
import { InfoPage } from './InfoPage'

/**
 * The titles are the React keys of the list and so have to differ. From the sm width on, the tips
 * fill two columns row by row, so the first and second stand side by side and the fifth is alone
 * in the last row.
 */
const TIPS = [
  {
    icon: EyeIcon,
    title: 'Inspect before paying',
    text: "Check the item's condition in person or through clear photos before you send money.",
  },
  {
    icon: MessageCircleIcon,
    title: 'Keep chats on-platform',
    text: 'Use the in-app messages, so that our staff can help when something goes wrong.',
  },
  {
    icon: MapPinIcon,
    title: 'Meet in safe public spots',
    text: 'For local deals, choose a busy public place such as a card shop or café.',
  },
  {
    icon: WalletIcon,
    title: 'Avoid risky payments',
    text: 'Prefer payment methods with buyer protection, and never pay a stranger with gift cards or crypto.',
  },
  {
    icon: FlagIcon,
    title: 'Report anything suspicious',
    text: 'Use the Report button on listings: moderators review every report.',
  },
]

export function SafetyPage() {
  return (
    <InfoPage
      title="Trade with Confidence"
      lead="Holvane is a community marketplace. We neither own nor verify what other users list, unless a listing is marked verified, so please follow these tips on every deal."
    >
      <ScamWarning />
      <SafetyTips />
    </InfoPage>
  )
}

/**
 * The warn colors set this box apart from the gold of the tips. The icon is hidden from screen
 * readers, as the strong text already says that this is a warning.
 */
function ScamWarning() {
  return (
    <div className="mt-5 flex gap-3 rounded-md bg-warn/10 p-4 inset-ring inset-ring-warn/30">
      <TriangleAlertIcon aria-hidden className="size-5 shrink-0 text-warn" />
      <p>
        <strong className="text-warn">Watch out for scams.</strong> Never pay outside the platform, send gift
        cards or share login codes, and report any deal that seems too good to be true.
      </p>
    </div>
  )
}

/**
 * Uses Section directly because InfoSection would demand an icon for the heading and apply the
 * list bullets of Prose, while here each tip has an icon in place of a bullet.
 */
function SafetyTips() {
  return (
    <Section title="Buyer Safety Tips" className="mt-7">
      <ul className="grid gap-x-8 gap-y-5 sm:grid-cols-2">
        {TIPS.map(({ icon: Icon, title, text }) => (
          <li key={title} className="flex gap-3">
            <Icon aria-hidden className="mt-0.5 size-5 shrink-0 text-gold" />
            <div>
              <h3>{title}</h3>
              <p className="mt-0.5 text-ink-soft">{text}</p>
            </div>
          </li>
        ))}
      </ul>
      <p className="mt-6 text-ink-soft">Always verify item condition before payment.</p>
    </Section>
  )
}
