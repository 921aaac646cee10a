import { Link } from '@tanstack/react-router'

/**
 * The terms that users accept by signing in or up. The two links stay on one line, so that their touch areas
 * don't overlap.
 */
export function LegalNote({ action }: { action: string }) {
  return (
    <p className="text-center text-ink-soft text-sm">
      By {action}, you agree to Holvane's{' '}
      <span className="whitespace-nowrap [&>a]:link">
        <Link to="/terms">Terms of Service</Link> and <Link to="/privacy">Privacy Policy</Link>.
      </span>
    </p>
  )
}
