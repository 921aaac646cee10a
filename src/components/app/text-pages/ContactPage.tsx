import { Link } from '@tanstack/react-router'
import { FlagIcon, HandshakeIcon, type LucideIcon, TagIcon, Trash2Icon, UserIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Panel } from '@/components/ui/panel'
import { SUPPORT_EMAIL } from '@/lib/app/site'
import { supportMailLink } from '@/lib/app/support-mail'
import { InfoFooter, InfoPage } from './InfoPage'

export function ContactPage() {
  return (
    <InfoPage
      title="Contact Holvane"
      lead="We're a small team supporting the Philippine TCG community. Pick the category that fits — we'll route it to the right place."
    >
      <div className="mt-5 rounded-md bg-gold/8 p-4 inset-ring inset-ring-gold/25">
        <p className="text-ink-soft text-sm">Support Email</p>
        <a
          href={supportMailLink()}
          className="wrap-anywhere flex min-h-11 items-center font-semibold text-gold text-lg"
        >
          {SUPPORT_EMAIL}
        </a>
        <p className="text-ink-soft text-sm">Holvane Marketplace · Philippines</p>
      </div>
      <div className="mt-3 grid gap-3">
        <Category icon={UserIcon} title="Account" subject="[Account] ">
          Login issues, profile changes, verification questions, or username changes.
        </Category>
        <Category icon={TagIcon} title="Listing" subject="[Listing] ">
          Listing problems, edits, photo uploads, or marketplace search issues.
        </Category>
        <Category icon={HandshakeIcon} title="Transaction Concern" subject="[Transaction] ">
          Concerns about a buyer, seller, deal, or shipment.
        </Category>
        <Category icon={FlagIcon} title="Report a User or Listing" subject="[Report] ">
          Scams, fakes, abuse, impersonation, or rule violations.
        </Category>
        <Category icon={Trash2Icon} title="Data Deletion" subject="[Data Deletion] ">
          Request deletion of your account or personal data. See{' '}
          <Link to="/data-deletion" className="link">
            Data Deletion
          </Link>
          .
        </Category>
      </div>
      <InfoFooter>
        <Link to="/privacy">Privacy</Link>
        <Link to="/terms">Terms</Link>
        <Link to="/">Home</Link>
      </InfoFooter>
    </InfoPage>
  )
}

type CategoryProps = {
  icon: LucideIcon
  title: string
  subject: string
  children: ReactNode
}

/**
 * A card that is a mail link as a whole. The link lies behind the card's text, not around it, so that the
 * text can contain another link.
 */
function Category({ icon: Icon, title, subject, children }: CategoryProps) {
  return (
    <Panel className="relative flex gap-3 hover:bg-raised">
      <Icon aria-hidden className="mt-0.5 size-5 shrink-0 text-gold" />
      <div className="min-w-0">
        <h2 className="text-base">
          <a
            href={supportMailLink({ subject })}
            aria-label={`Email us: ${title}`}
            className="after:absolute after:inset-0 after:rounded-md"
          >
            {title}
          </a>
        </h2>
        <p className="mt-0.5 text-ink-soft text-md">{children}</p>
      </div>
    </Panel>
  )
}
