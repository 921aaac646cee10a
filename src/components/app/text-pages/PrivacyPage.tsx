/*
 * Presents the privacy policy as fixed text, divided into sections with an icon and a heading. The
 * page takes no props, loads nothing and keeps no state; only the address for questions comes from
 * outside, as SUPPORT_EMAIL for the visible text and supportMailLink for its target. An
 * introduction in a Panel comes first, then the InfoSections, then the links to related pages.
 * InfoPage holds them in one narrow column, and Prose styles the paragraphs, lists and labels, so
 * the sections themselves carry hardly any classes.
 */
import { Link } from '@tanstack/react-router'
import {
  ActivityIcon,
  ArchiveIcon,
  BadgeCheckIcon,
  BellIcon,
  CameraIcon,
  DatabaseIcon,
  EyeIcon,
  MailIcon,
  ServerIcon,
  SlidersHorizontalIcon,
  UserCheckIcon,
} from 'lucide-react'
import { Panel } from '@/components/ui/panel'
import { SUPPORT_EMAIL } from '@/lib/app/site'
import { supportMailLink } from '@/lib/app/support-mail'
import { InfoFooter, InfoPage } from './InfoPage'
import { InfoSection } from './InfoSection'
import { Prose } from './Prose'

/**
 * The text makes statements about what the rest of the app does, and nothing checks them against
 * the code. Whoever starts to collect a new kind of data, adds a service provider or makes a
 * private field public has to change the matching section by hand. The date in the lead is part of
 * the text as well and has to be edited with it. DataDeletionPage also describes what is deleted
 * and what may be kept, so a change of the sections on retention or deletion needs a look at that
 * page too.
 */
export function PrivacyPage() {
  // The introduction needs a Prose of its own because it stands in a Panel; the sections get
  // theirs from InfoSection, and a second one inside would be redundant. Prose styles a link only
  // where it is a direct child of a paragraph or list item, which is why the mail address has its
  // own paragraph. It also shows em as semibold and upright, like strong, so the two differ in
  // meaning and not in looks. In the footer the links must be direct children of InfoFooter to get
  // their styles.
  return (
    <InfoPage title="Privacy Policy" lead="Last updated: June 8, 2026">
      <Panel className="mt-5 p-4">
        <Prose>
          <p>
            Holvane is a trading card marketplace in the Philippines. This policy explains what we collect,
            how we use it, with whom we share it and what choices you have. A marketplace for collectors lives
            on trust, and your privacy is part of it.
          </p>
        </Prose>
      </Panel>

      <InfoSection icon={DatabaseIcon} title="Information We Collect">
        <p>To run the marketplace, we collect:</p>
        <ul>
          <li>
            <strong>Account & login data:</strong> your email address, a hash of your password, Google as your
            sign-in provider if you use it, and session tokens.
          </li>
          <li>
            <strong>Profile data:</strong> your username, display name, avatar, bio and location.
          </li>
          <li>
            <strong>Marketplace listings:</strong> titles, descriptions, prices, conditions and meetup or
            shipping options.
          </li>
          <li>
            <strong>Listing photos:</strong> the pictures you upload of the items you sell.
          </li>
          <li>
            <strong>Chat & messages:</strong> what you and other users write to each other on the platform.
          </li>
          <li>
            <strong>Offers & transactions:</strong> offers, bids, agreed deals, confirmed sales and reviews.
          </li>
          <li>
            <strong>Portfolio & watchlist:</strong> the cards you track and the listings you save.
          </li>
          <li>
            <strong>Verification documents:</strong> IDs or selfies that you submit for seller verification.
          </li>
          <li>
            <strong>Device & log data:</strong> device and browser type, app version, IP address, error logs,
            and what you search for and open, to suggest listings and to see what is in demand.
          </li>
          <li>
            <strong>Preferences:</strong> notification settings, saved searches and the sellers you follow.
          </li>
        </ul>
      </InfoSection>

      <InfoSection icon={CameraIcon} title="Camera & Gallery Access">
        <p>
          We use your camera and gallery <em>only</em> to upload photos that you add, such as listing photos
          when you sell, never in the background. You can revoke both permissions in your device settings at
          any time.
        </p>
      </InfoSection>

      <InfoSection icon={BellIcon} title="Push Notifications">
        <p>
          If you allow notifications, we store a push token of your device to alert you to messages, offers,
          listing updates, price alerts and changes of your verification status. You can turn notifications
          off in your device or account settings.
        </p>
      </InfoSection>

      <InfoSection icon={ActivityIcon} title="Analytics & Logging">
        <p>
          We keep minimal, aggregated analytics and error logs, such as anonymous page-load metrics and crash
          reports, to keep the platform fast and reliable. We do not sell analytics data.
        </p>
      </InfoSection>

      <InfoSection icon={BadgeCheckIcon} title="Verification Privacy">
        <ul>
          <li>
            Verification documents are stored securely and <em>never publicly displayed</em>.
          </li>
          <li>Only authorized staff and reviewers may open them.</li>
          <li>Other users see only your verification badge and status.</li>
          <li>We use the documents for identity confirmation and fraud prevention only.</li>
        </ul>
      </InfoSection>

      <InfoSection icon={SlidersHorizontalIcon} title="How We Use Your Data">
        <ul>
          <li>To operate the marketplace: listings, messages, offers and sales.</li>
          <li>To keep it safe: preventing fraud, moderating content and resolving reports.</li>
          <li>To send the notifications you opted into.</li>
          <li>To improve performance, fix problems and build new features.</li>
          <li>To meet our legal obligations.</li>
        </ul>
      </InfoSection>

      <InfoSection icon={ServerIcon} title="Third-Party Services">
        <p>Our service providers process data only on our instruction:</p>
        <ul>
          <li>
            <strong>Backend & database hosting</strong> stores accounts, listings, messages and photos.
          </li>
          <li>
            <strong>Application & edge hosting</strong> delivers the pages and the app. Its AI assesses the
            photos of your pre-grade scans.
          </li>
          <li>
            <strong>Google Sign-In</strong> gives us basic profile fields only, if you choose to use it.
          </li>
          <li>
            <strong>Push notification delivery</strong> brings alerts to your device.
          </li>
          <li>
            <strong>Market reference data providers</strong> supply the price references shown as "Estimated
            Market Reference", which are informational only.
          </li>
        </ul>
        <p>
          <strong>Holvane does not sell your personal data.</strong>
        </p>
      </InfoSection>

      <InfoSection icon={EyeIcon} title="Public vs. Private Information">
        <p>
          Your listings, public profile information and reviews are visible to other users. Your messages,
          offers, contact details, verification documents, portfolio entries and watchlists are private to
          your account.
        </p>
      </InfoSection>

      <InfoSection icon={ArchiveIcon} title="Data Retention">
        <p>
          We keep your data while your account is active, or for as long as running the marketplace needs it.
          Some records, such as transactions, moderation actions and fraud signals, may stay longer where law,
          safety or security requires it.
        </p>
      </InfoSection>

      <InfoSection icon={UserCheckIcon} title="Your Rights & Data Deletion">
        <p>You may:</p>
        <ul>
          <li>Update or delete your profile information.</li>
          <li>Request a copy of your data.</li>
          <li>
            Request deletion of your account and data. See <Link to="/data-deletion">Data Deletion</Link>.
          </li>
        </ul>
        <p>
          Deletion removes your personal data from active systems. We may keep limited records for fraud
          prevention, legal or security reasons.
        </p>
      </InfoSection>

      <InfoSection icon={MailIcon} title="Contact Us">
        <p>For privacy questions, and for data or deletion requests, write to us:</p>
        <p>
          <a href={supportMailLink()}>{SUPPORT_EMAIL}</a>
        </p>
        <p>
          By using Holvane you agree to this policy. It may change; we announce significant changes on the
          platform.
        </p>
      </InfoSection>

      <InfoFooter>
        <Link to="/terms">Terms of Use</Link>
        <Link to="/marketplace-rules">Marketplace Rules</Link>
        <Link to="/safety">Safety</Link>
        <Link to="/contact">Contact</Link>
        <Link to="/">Home</Link>
      </InfoFooter>
    </InfoPage>
  )
}
