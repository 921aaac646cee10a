/*
 * Shows a strip of Looking For posts selected by a filter. The query's state is handed to the
 * shared strip shell, together with a skeleton made for these tiles.
 */
import { useQuery } from '@tanstack/react-query'
import { type LucideIcon, TargetIcon } from 'lucide-react'
import { LFNeedBadges } from '@/components/community/lf/LFChips'
import { LFStripTile, lfStripSkeleton } from '@/components/community/lf/LFStripTile'
import { StripShell } from '@/components/discovery/related/StripShell'
import { type LfStripFilter, lfStripQuery } from '@/lib/discovery/home/discovery-queries'

type LFDiscoveryStripProps = { title: string; filter: LfStripFilter; icon?: LucideIcon }

export function LFDiscoveryStrip({ title, filter, icon = TargetIcon }: LFDiscoveryStripProps) {
  // A failed query is no longer pending and has no data, so the shell is told that the strip is
  // empty.
  const { data: posts = [], isPending } = useQuery(lfStripQuery(filter))
  return (
    <StripShell
      title={title}
      icon={icon}
      href={{ to: '/lf' }}
      loading={isPending}
      empty={posts.length === 0}
      skeleton={lfStripSkeleton}
    >
      {posts.map((post) => (
        <LFStripTile key={post.id} post={post} time={post.created_at} badges={<LFNeedBadges lf={post} />} />
      ))}
    </StripShell>
  )
}
