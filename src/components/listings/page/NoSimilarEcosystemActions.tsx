import { Link } from '@tanstack/react-router'
import { TargetIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Section } from '@/components/ui/section'

/** Stands in for the similar listings when there are none. */
export function NoSimilarEcosystemActions({ title }: { title: string }) {
  return (
    <Section title="No other active listings yet" className="mt-8">
      <p className="mb-3 text-ink-soft text-md">
        This card doesn't appear often on Holvane. Set up signals so you don't miss the next one.
      </p>
      <div className="grid gap-2.5 sm:grid-cols-2">
        <Button asChild>
          <Link to="/lf/new" search={{ q: title }}>
            <TargetIcon aria-hidden />
            Create LF Post
          </Link>
        </Button>
      </div>
    </Section>
  )
}
