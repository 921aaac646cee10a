import { Link } from '@tanstack/react-router'
import { LogInIcon, type LucideIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'

/**
 * Shown to visitors instead of a page that needs an account. Each page chooses what to render:
 * `AuthPendingShell` while `useAuth` is loading, this component if there is no user, and otherwise its
 * content.
 */
export function SignInRequired({
  icon: Icon = LogInIcon,
  title,
  description,
  redirect,
  bullets = [],
}: {
  icon?: LucideIcon
  title: string
  description: string
  /** The page's own path, to which the user returns after signing in. */
  redirect?: string
  /** What the user can do here with an account. */
  bullets?: string[]
}) {
  return (
    <div className="grid min-h-[40dvh] place-items-center">
      <Panel className="grid w-full max-w-sm justify-items-center gap-3 px-5 py-6 text-center">
        <span className="grid size-14 place-items-center rounded-full bg-gold/13 text-gold">
          <Icon aria-hidden className="size-6.5" />
        </span>
        <h1 className="text-xl">{title}</h1>
        <p className="text-pretty text-ink-soft">{description}</p>
        {bullets.length > 0 && (
          <ul className="grid list-['•_'] gap-1 justify-self-stretch pl-5 text-start text-ink-soft text-md marker:text-gold">
            {bullets.map((bullet) => (
              <li key={bullet}>{bullet}</li>
            ))}
          </ul>
        )}
        <div className="mt-2 grid gap-2.5 justify-self-stretch">
          <Button variant="main" asChild>
            <Link to="/login" search={{ redirect }}>
              Sign in
            </Link>
          </Button>
          <Button asChild>
            <Link to="/signup">Create an account</Link>
          </Button>
        </div>
      </Panel>
    </div>
  )
}
