/*
 * Shows the community rules as a column of tiles, each with an icon, a title and one paragraph.
 * The rules are written directly in the markup, and Rule gives them their common look. InfoPage
 * supplies the heading and the lead, and InfoFooter the links to related pages. The page only
 * informs: no code here enforces a rule.
 */
import { Link } from '@tanstack/react-router'
import {
  BadgeCheckIcon,
  CameraIcon,
  FlagIcon,
  HandshakeIcon,
  type LucideIcon,
  ShieldAlertIcon,
  TagIcon,
  WalletIcon,
} from 'lucide-react'
import { Panel } from '@/components/ui/panel'
import { InfoFooter, InfoPage } from './InfoPage'

export function MarketplaceRulesPage() {
  // InfoPage puts no space between its children, so the grid sets its own distance to the lead.
  // The footer styles the anchors that are its direct children, so a wrapper element around the
  // links would cost them their height and padding.
  return (
    <InfoPage
      title="Marketplace Rules"
      lead="A short, strict community standard that keeps the marketplace trusted and safe."
    >
      <div className="mt-5 grid gap-3">
        <Rule icon={CameraIcon} title="Accurate Listing Photos">
          Use real, current photos of the actual card: no stock images, and no edits or filters that hide
          flaws. Show front and back when possible.
        </Rule>
        <Rule icon={BadgeCheckIcon} title="Honest Condition">
          State the card's true condition (NM, LP, MP, HP, DMG or as graded), and name flaws such as
          scratches, whitening, dents and print lines. Misstated condition leads to moderation.
        </Rule>
        <Rule icon={ShieldAlertIcon} title="No Fakes or Counterfeits">
          Selling fake, proxy or reprinted cards as authentic is prohibited. We remove the listing and act on
          the account.
        </Rule>
        <Rule icon={TagIcon} title="No Misleading Prices">
          No inflated former prices, fake discounts or bait-and-switch pricing. The Estimated Market Reference
          that we show is for information only and no guaranteed price.
        </Rule>
        <Rule icon={HandshakeIcon} title="Honor Agreed Deals">
          Once price, condition and shipping are agreed, the seller keeps the deal. Canceling because somebody
          offered more is not allowed.
        </Rule>
        <Rule icon={WalletIcon} title="No Joy Reserving or Joy Bidding">
          Reserve, offer or bid only when you intend to buy. Buyers who repeatedly fail to show up may be
          restricted.
        </Rule>
        <Rule icon={WalletIcon} title="Buyers Pay as Agreed">
          If you agreed to buy, pay within the agreed time and by the agreed method. Abandoning confirmed
          deals affects your account's standing.
        </Rule>
        <Rule icon={FlagIcon} title="Report Suspicious Activity">
          Report a user or listing when something seems wrong: fake cards, scam attempts, harassment or
          impersonation. Your reports help protect the community.
        </Rule>
      </div>
      <InfoFooter>
        <Link to="/terms">Terms of Use</Link>
        <Link to="/safety">Safety</Link>
        <Link to="/contact">Contact</Link>
        <Link to="/">Home</Link>
      </InfoFooter>
    </InfoPage>
  )
}

/**
 * The children are typed as string, so a rule can hold plain text only. JSX joins the wrapped
 * lines of such a text with single spaces; a link or an em inside would make the children an array
 * and fail the type check.
 */
function Rule({ icon: Icon, title, children }: { icon: LucideIcon; title: string; children: string }) {
  // The paragraph's indent pl-8 lines it up with the title: 20 pixels of icon plus 12 of gap make
  // 32. A change of the icon's size or the gap needs a new indent.
  return (
    <Panel asChild>
      <section>
        <h2 className="flex gap-3">
          <Icon aria-hidden className="mt-0.5 size-5 shrink-0 text-gold" />
          {title}
        </h2>
        <p className="mt-1 pl-8 text-ink-soft">{children}</p>
      </section>
    </Panel>
  )
}
