/*
 * Ties each account mail's action type to its template, subject and sample props, and renders it
 * as HTML and plain text. A caller narrows an unknown type with `isActionType` before it looks up
 * a subject or calls `renderMail`.
 */
import { createElement } from 'react'
import { SAMPLE_EMAIL, SAMPLE_PROJECT_URL } from './mail-settings.server'
import {
  EmailChangeEmail,
  InviteEmail,
  MagicLinkEmail,
  type MailProps,
  ReauthenticationEmail,
  RecoveryEmail,
  SignupEmail,
} from './mail-templates.server'

/** The mail templates, keyed by the sign-in service's action types. */
export const EMAIL_TEMPLATES = {
  signup: SignupEmail,
  invite: InviteEmail,
  magiclink: MagicLinkEmail,
  recovery: RecoveryEmail,
  email_change: EmailChangeEmail,
  reauthentication: ReauthenticationEmail,
}

/**
 * Derived from the template table, so a new template fails to compile until it has a subject and
 * sample props too.
 */
export type ActionType = keyof typeof EMAIL_TEMPLATES

export const EMAIL_SUBJECTS: Record<ActionType, string> = {
  signup: 'Confirm your Holvane account',
  invite: "You've been invited to Holvane",
  magiclink: 'Your Holvane login link',
  recovery: 'Reset your Holvane password',
  email_change: 'Confirm your new Holvane email',
  reauthentication: 'Your Holvane verification code',
}

export const SAMPLE_DATA: Record<ActionType, MailProps> = {
  signup: { recipient: SAMPLE_EMAIL, confirmationUrl: SAMPLE_PROJECT_URL },
  invite: { confirmationUrl: SAMPLE_PROJECT_URL },
  magiclink: { confirmationUrl: SAMPLE_PROJECT_URL },
  recovery: { confirmationUrl: SAMPLE_PROJECT_URL },
  email_change: { oldEmail: SAMPLE_EMAIL, newEmail: SAMPLE_EMAIL, confirmationUrl: SAMPLE_PROJECT_URL },
  reauthentication: { token: '482913' },
}

export function isActionType(type: unknown): type is ActionType {
  // `Object.hasOwn` ignores inherited names: "signup" gives true, but "toString" gives false,
  // which the `in` operator would accept.
  return typeof type === 'string' && Object.hasOwn(EMAIL_TEMPLATES, type)
}

export async function renderMail(
  type: ActionType,
  props: MailProps,
): Promise<{ html: string; text: string }> {
  // The renderer is large, and most server processes never render a mail.
  const { render, toPlainText } = await import('@react-email/render')
  const html = await render(createElement(EMAIL_TEMPLATES[type], props))
  // The text is made from the finished HTML, so both versions say the same. The converter writes
  // headings in capitals unless told otherwise, hence the rule for `h1`.
  return { html, text: toPlainText(html, { selectors: [{ selector: 'h1', options: { uppercase: false } }] }) }
}
