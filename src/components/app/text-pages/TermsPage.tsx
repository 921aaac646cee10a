/*
 * Presents the terms of use as fixed text: a Panel with the condition of acceptance, a series of
 * sections, and links to related pages. The page has no props, no state and no data to load, and
 * it does not record whether a user accepted anything. InfoPage gives the column and the heading,
 * InfoSection gives each topic its icon and title, and Prose styles the text in both the Panel and
 * the sections.
 */
import { Link } from '@tanstack/react-router'
import {
  BadgeCheckIcon,
  BanIcon,
  CalendarIcon,
  ChartLineIcon,
  GavelIcon,
  HandshakeIcon,
  RefreshCwIcon,
  ScaleIcon,
  StoreIcon,
  UserCheckIcon,
} from 'lucide-react'
import { Panel } from '@/components/ui/panel'
import { InfoFooter, InfoPage } from './InfoPage'
import { InfoSection } from './InfoSection'
import { Prose } from './Prose'

/**
 * Several statements have a counterpart elsewhere and should stay in agreement with it.
 * MarketplaceRulesPage also covers counterfeits, misleading prices, joy bidding and agreed deals,
 * and both pages say that the Estimated Market Reference is no guaranteed price. PrivacyPage uses
 * that same term for the data of its providers, so renaming it takes a change in all three. The
 * date in the lead is typed in by hand and doesn't follow edits of the text.
 */
export function TermsPage() {
  // The Panel wraps its paragraph in Prose itself, since only InfoSection does that for its
  // children. The sections pass no className and so share the default margin, while the Panel sets
  // a smaller one to stay close to the lead. Where an em ends a source line and the sentence goes
  // on, the explicit space keeps the words apart, because JSX removes the line break; without it,
  // "not insurance" and "and" would run together. The footer's links are direct children of
  // InfoFooter, whose styles reach no deeper.
  return (
    <InfoPage title="Terms of Use" lead="Last updated: June 8, 2026">
      <Panel className="mt-5 p-4">
        <Prose>
          <p>
            These terms govern your use of the Holvane marketplace and its reference tools. By using Holvane
            you accept them. If you do not agree, please do not use the platform.
          </p>
        </Prose>
      </Panel>

      <InfoSection icon={StoreIcon} title="What Holvane Is">
        <p>
          Holvane is a <em>marketplace and reference platform</em> that connects Filipino collectors, buyers
          and sellers of trading cards. It offers listing tools, messaging, search and aftermarket price
          references. Holvane is not a party to its users' transactions and does not own most of the listed
          items.
        </p>
      </InfoSection>

      <InfoSection icon={ChartLineIcon} title="Estimated Market Reference">
        <p>
          Some cards show an <em>Estimated Market Reference</em> in pesos, derived from outside aftermarket
          data.
        </p>
        <ul>
          <li>
            It is <em>informational only</em>: not a guaranteed price, an appraisal or an offer.
          </li>
          <li>
            Actual prices in the Philippines can differ with condition, demand, liquidity and buyer interest.
          </li>
          <li>We do not guarantee that it is accurate, timely or complete.</li>
        </ul>
      </InfoSection>

      <InfoSection icon={UserCheckIcon} title="User Responsibilities">
        <ul>
          <li>Keep your listings, descriptions, photos and prices accurate.</li>
          <li>Honor agreed deals as a seller, and pay as agreed as a buyer.</li>
          <li>Make safe decisions about meetups and shipping.</li>
          <li>Communicate honestly and respectfully.</li>
          <li>Verify items before you complete a transaction.</li>
        </ul>
      </InfoSection>

      <InfoSection icon={BanIcon} title="Prohibited Listings & Activity">
        <ul>
          <li>Scams, fake listings and fraudulent transactions.</li>
          <li>Counterfeit, proxy or misrepresented cards sold as authentic.</li>
          <li>Stolen goods, or items you have no right to sell.</li>
          <li>Misleading prices, fake "sold" claims and price manipulation.</li>
          <li>Joy reserving or joy bidding without the intent to buy.</li>
          <li>Harassment, hate speech and abuse.</li>
          <li>Fake verification attempts and misrepresented identity.</li>
          <li>Spam, phishing and unsolicited commercial messages.</li>
          <li>Anything that breaks Philippine or other applicable law.</li>
        </ul>
      </InfoSection>

      <InfoSection icon={HandshakeIcon} title="Buyer & Seller Responsibility">
        <p>
          Holvane provides the tools; the deal is between buyer and seller. Before completing it, each of you
          verifies the other party, the item, the payment method and the delivery.
        </p>
      </InfoSection>

      <InfoSection icon={GavelIcon} title="Moderation, Suspension & Disputes">
        <p>We reserve the right to:</p>
        <ul>
          <li>Remove listings, messages or content that violate these terms.</li>
          <li>Suspend, restrict or ban accounts.</li>
          <li>Revoke verification badges.</li>
          <li>Moderate events, posts and community content.</li>
        </ul>
        <p>
          We handle disputes fairly, from listing history, messages and transaction records. The outcome
          between buyer and seller remains their own responsibility.
        </p>
      </InfoSection>

      <InfoSection icon={CalendarIcon} title="Events & Breaks">
        <p>
          Organizers and breakers answer for their own events, schedules and participants. Holvane lists
          events as a community service and neither organizes nor guarantees them.
        </p>
      </InfoSection>

      <InfoSection icon={BadgeCheckIcon} title="Verification Disclaimer">
        <p>
          Badges indicate a confirmed identity and standing in the community. They are <em>not insurance</em>{' '}
          and guarantee neither outcomes, authenticity nor shipping.
        </p>
      </InfoSection>

      <InfoSection icon={ScaleIcon} title="Limitation of Liability">
        <p>
          To the extent the law permits, Holvane is not liable for losses from transactions between users,
          meetups, shipping, disputes or reliance on Estimated Market Reference data.
        </p>
        <p>
          We give no warranties about listings, the behavior of other users or the continuous availability of
          the platform.
        </p>
      </InfoSection>

      <InfoSection icon={RefreshCwIcon} title="Changes to These Terms">
        <p>
          We may change these terms and announce significant changes on the platform. By continuing to use
          Holvane you accept the changed terms.
        </p>
      </InfoSection>

      <InfoFooter>
        <Link to="/privacy">Privacy Policy</Link>
        <Link to="/marketplace-rules">Marketplace Rules</Link>
        <Link to="/safety">Safety</Link>
        <Link to="/contact">Contact</Link>
        <Link to="/">Home</Link>
      </InfoFooter>
    </InfoPage>
  )
}
