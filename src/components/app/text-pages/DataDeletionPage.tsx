/*
 * Explains how to have an account and its data deleted, and offers a link that opens a prepared
 * mail for the request. Nothing is sent or deleted from here: the page has no state and calls no
 * backend, so the request starts when the user sends that mail. SUBJECT and BODY go through
 * supportMailLink into the link of the button, and SUBJECT is also printed in the steps for users
 * who write the mail by hand. InfoPage gives the frame, and InfoSection gives each part its
 * heading and the text styles of its lists.
 */
import { Link } from '@tanstack/react-router'
import { ArchiveIcon, ClockIcon, ListChecksIcon, MailIcon, Trash2Icon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { SUPPORT_EMAIL } from '@/lib/app/site'
import { supportMailLink } from '@/lib/app/support-mail'
import { InfoFooter, InfoPage } from './InfoPage'
import { InfoSection } from './InfoSection'

/**
 * One constant feeds both the printed step and the mail link, so the two can't drift apart. An
 * ampersand separates fields in a mailto link, so this text must not be put into an href without
 * encoding.
 */
const SUBJECT = '[Data Deletion] Account & data deletion request'
/** The text of the mail. The labels end in a space, so that users can type right after them. */
const BODY = [
  'Hi Holvane team,',
  '',
  "I'd like to request deletion of my account and personal data.",
  '',
  'Account email: ',
  'Username (if any): ',
  'Reason (optional): ',
  '',
  'Thank you.',
].join('\n')

export function DataDeletionPage() {
  // The first section brings its own className, which replaces the default margin of InfoSection
  // instead of adding to it; without mt-5 it would touch the lead. The explicit space before the
  // code element is needed because JSX drops a line break together with the spaces around it.
  return (
    <InfoPage
      title={
        <>
          <span className="mb-3 grid size-14 place-items-center rounded-full bg-gold/13 text-gold">
            <Trash2Icon aria-hidden />
          </span>
          Data Deletion
        </>
      }
      lead="You can request deletion of your Holvane account and personal data at any time."
    >
      <InfoSection
        icon={MailIcon}
        title="How to request deletion"
        className="mt-5 rounded-md bg-gold/8 p-4 inset-ring inset-ring-gold/25"
      >
        <ol>
          <li>
            Email <a href={supportMailLink()}>{SUPPORT_EMAIL}</a> from the email address linked to your
            Holvane account.
          </li>
          <li>
            Use the subject line:{' '}
            <code className="rounded-sm bg-ink/9 box-decoration-clone px-1.5 py-0.5 text-ink text-sm">
              {SUBJECT}
            </code>
            .
          </li>
          <li>Include your account email and username so we can verify identity.</li>
          <li>We'll confirm the request and process it within a reasonable timeframe.</li>
        </ol>
        <Button variant="main" asChild>
          <a href={supportMailLink({ subject: SUBJECT, body: BODY })}>Open deletion request email</a>
        </Button>
      </InfoSection>
      <InfoSection icon={ListChecksIcon} title="What gets deleted">
        <ul>
          <li>Your account profile (display name, avatar, bio, preferences).</li>
          <li>Your active listings, drafts, watchlist, portfolio entries, and saved searches.</li>
          <li>Your messages, where allowed by safety and fraud-prevention obligations.</li>
          <li>Push notification tokens linked to your account.</li>
        </ul>
      </InfoSection>
      <InfoSection icon={ArchiveIcon} title="What may be retained">
        <p>
          For fraud prevention, dispute history, legal or security reasons, we may keep limited records:
          transaction history, moderation actions, abuse reports and verification audit data. They are stored
          securely and not used for marketing.
        </p>
      </InfoSection>
      <InfoSection icon={ClockIcon} title="Processing time">
        <p>
          We acknowledge requests within a few business days and complete the deletion within a reasonable
          period afterwards, subject to the retention exceptions above.
        </p>
      </InfoSection>
      <InfoFooter>
        <Link to="/privacy">Privacy</Link>
        <Link to="/terms">Terms</Link>
        <Link to="/contact">Contact</Link>
        <Link to="/">Home</Link>
      </InfoFooter>
    </InfoPage>
  )
}
