/*
 * Contains the wording of the account mails, one component for each kind. Each puts its text, and
 * a button or a code, into `BrandLayout`, using only the props it needs. `renderMail` picks the
 * component through `EMAIL_TEMPLATES`. The subjects are kept apart in `EMAIL_SUBJECTS`, so a
 * change of wording may be needed in both places.
 */
import {
  BrandLayout,
  Code,
  Heading,
  LinkButton,
  LinkToCopy,
  Paragraph,
  SmallPrint,
} from './mail-frame.server'

/**
 * One type serves all templates, so that `renderMail` can pass props to whichever it picked. The
 * fields are therefore optional, and the compiler doesn't notice a missing one: `SAMPLE_DATA`
 * shows which fields each mail uses.
 */
export type MailProps = {
  recipient?: string
  confirmationUrl?: string
  token?: string
  oldEmail?: string
  newEmail?: string
}

/**
 * `recipient` defaults to an empty string because it goes into a template string, where undefined
 * would appear as the word "undefined". Without it, the mail shows empty parentheses.
 */
export function SignupEmail({ recipient = '', confirmationUrl }: MailProps) {
  return (
    <BrandLayout preview="Confirm your Holvane account">
      <Heading>Confirm your Holvane account</Heading>
      <Paragraph>
        {`Welcome to Holvane — the trusted marketplace for collectors. Please confirm your email address (${recipient}) to activate your account and start trading.`}
      </Paragraph>
      <LinkButton url={confirmationUrl}>Verify Email</LinkButton>
      <LinkToCopy url={confirmationUrl} />
      <SmallPrint>Didn't create a Holvane account? You can safely ignore this email.</SmallPrint>
    </BrandLayout>
  )
}

/**
 * The button has the mail's only link, so the invitation can't be accepted from it without
 * `confirmationUrl`.
 */
export function InviteEmail({ confirmationUrl }: MailProps) {
  return (
    <BrandLayout preview="You've been invited to Holvane">
      <Heading>You've been invited to Holvane</Heading>
      <Paragraph>
        Join Holvane — the trusted marketplace for collectors. Accept your invitation to create your account
        and start trading.
      </Paragraph>
      <LinkButton url={confirmationUrl}>Accept Invitation</LinkButton>
      <SmallPrint>Weren't expecting this invitation? You can safely ignore this email.</SmallPrint>
    </BrandLayout>
  )
}

/**
 * Names no exact lifetime for the link, so the text holds whatever lifetime is configured, as long
 * as it is short.
 */
export function MagicLinkEmail({ confirmationUrl }: MailProps) {
  return (
    <BrandLayout preview="Your Holvane sign-in link">
      <Heading>Sign in to Holvane</Heading>
      <Paragraph>
        Click the button below to sign in to your Holvane account. This link will expire shortly for your
        security.
      </Paragraph>
      <LinkButton url={confirmationUrl}>Sign In</LinkButton>
      <SmallPrint>Didn't request this link? You can safely ignore this email.</SmallPrint>
    </BrandLayout>
  )
}

/**
 * The "1 hour" is fixed text, not read from a setting. It must be changed by hand if the lifetime
 * of the links changes.
 */
export function RecoveryEmail({ confirmationUrl }: MailProps) {
  return (
    <BrandLayout preview="Reset your Holvane password">
      <Heading>Reset your password</Heading>
      <Paragraph>
        We received a request to reset the password for your Holvane account. Click the button below to choose
        a new password. This link will expire in 1 hour for your security.
      </Paragraph>
      <LinkButton url={confirmationUrl}>Reset Password</LinkButton>
      <LinkToCopy url={confirmationUrl} />
      <SmallPrint>
        Didn't request a password reset? You can safely ignore this email — your password will not be changed.
      </SmallPrint>
    </BrandLayout>
  )
}

/**
 * The explicit `{' '}` keeps the space before the new address: JSX drops a line break with its
 * indentation, which would join "to" and the address. A missing address leaves a gap in the
 * sentence, not an error.
 */
export function EmailChangeEmail({ oldEmail, newEmail, confirmationUrl }: MailProps) {
  return (
    <BrandLayout preview="Confirm your new Holvane email">
      <Heading>Confirm your email change</Heading>
      <Paragraph>
        You requested to change your Holvane account email from <strong>{oldEmail}</strong> to{' '}
        <strong>{newEmail}</strong>. Click the button below to confirm.
      </Paragraph>
      <LinkButton url={confirmationUrl}>Confirm Email Change</LinkButton>
      <SmallPrint>If you didn't request this change, please secure your account immediately.</SmallPrint>
    </BrandLayout>
  )
}

/**
 * The one mail with a code instead of a link, so it needs `token` and ignores `confirmationUrl`.
 * The token is a string, which keeps leading zeros: "012345" is shown with all six digits. Without
 * a token, the code box is empty.
 */
export function ReauthenticationEmail({ token }: MailProps) {
  return (
    <BrandLayout preview="Your Holvane verification code">
      <Heading>Confirm it's you</Heading>
      <Paragraph>Use the code below to confirm your identity on Holvane:</Paragraph>
      <Code>{token}</Code>
      <SmallPrint>
        This code expires shortly. If you didn't request it, you can safely ignore this email.
      </SmallPrint>
    </BrandLayout>
  )
}
