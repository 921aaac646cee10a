/*
 * Renders a link to an outside page that opens in a new tab, with its text followed by an icon.
 */
import { ExternalLinkIcon } from 'lucide-react'

export function ShopLink({ href, children }: { href: string; children: string }) {
  return (
    <a
      href={href}
      target="_blank"
      rel="noopener noreferrer"
      className="link inline-flex w-fit items-center gap-1.5 text-sm"
    >
      {children}
      <ExternalLinkIcon aria-hidden className="size-3.5" />
    </a>
  )
}
