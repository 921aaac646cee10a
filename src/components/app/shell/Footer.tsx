import { Link } from '@tanstack/react-router'

export function Footer() {
  return (
    <footer className="border-line/60 border-t pb-safe-20 [body:has([data-bottom-bar])_&]:pb-safe-44 [body:has([data-fills-screen])_&]:hidden">
      <div className="mx-auto max-w-3xl px-4 pt-5 pb-3 text-ink-faint text-xs">
        <p className="flex justify-between">
          <span>Holvane Marketplace</span>
          <span>PH</span>
        </p>
        <nav
          aria-label="Help and policies"
          className="mt-2 grid grid-cols-2 gap-x-4 sm:flex sm:justify-between [&>a]:flex [&>a]:min-h-11 [&>a]:items-center [&>a]:text-ink-soft [&>a]:text-sm [&>a]:hover:text-ink"
        >
          <Link to="/privacy">Privacy Policy</Link>
          <Link to="/terms">Terms of Use</Link>
          <Link to="/marketplace-rules">Marketplace Rules</Link>
          <Link to="/safety">Safety Guidelines</Link>
          <Link to="/contact">Contact</Link>
          <Link to="/data-deletion">Data Deletion</Link>
        </nav>
      </div>
    </footer>
  )
}
