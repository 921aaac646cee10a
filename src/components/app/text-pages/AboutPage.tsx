import { Link } from '@tanstack/react-router'
import { ArrowLeftIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Definition, DefinitionList } from '@/components/ui/definition-list'
import { Panel } from '@/components/ui/panel'
import { APP_BUILD } from '@/lib/app/native/app-build'
import { isNativePlatform } from '@/lib/app/native/bridge'
import { CANONICAL_SITE_URL } from '@/lib/app/site'
import { useMounted } from '@/lib/base/use-mounted'
import { RelatedPages } from './InfoPage'

export function AboutPage() {
  const isInShell = useMounted() && isNativePlatform()
  return (
    <div className="mx-auto grid max-w-sm gap-5">
      <div className="flex items-center gap-1">
        <Button variant="quiet" size="icon" className="-ml-2.5" asChild>
          <Link to="/profile" aria-label="Back">
            <ArrowLeftIcon aria-hidden />
          </Link>
        </Button>
        <h1>
          About <span className="text-gold">Holvane</span>
        </h1>
      </div>
      <Panel className="p-4">
        <p className="font-display font-semibold text-xl">{APP_BUILD.name}</p>
        <p className="mt-1 text-ink-soft text-sm">Build {APP_BUILD.version}</p>
        <DefinitionList className="mt-4 border-line/60 border-t pt-4 capitalize">
          <Definition term="App Version">{APP_BUILD.version}</Definition>
          <Definition term="Environment">{APP_BUILD.channel}</Definition>
          <Definition term="Platform">{isInShell ? 'Android Shell' : 'Web'}</Definition>
        </DefinitionList>
      </Panel>
      <p className="text-pretty text-center text-ink-soft text-sm">
        Holvane loads from {new URL(CANONICAL_SITE_URL).host} and updates automatically. No app store update
        is required for new features.
      </p>
      <div className="justify-self-center">
        <RelatedPages>
          <Link to="/terms">Terms</Link>
          <Link to="/privacy">Privacy</Link>
          <Link to="/safety">Safety</Link>
        </RelatedPages>
      </div>
    </div>
  )
}
