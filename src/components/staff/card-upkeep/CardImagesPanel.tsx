import { useQuery } from '@tanstack/react-query'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { CopyButtons, FailedCopies } from '@/components/providers/catalogue-imports/image-copies'
import { RebuildButton } from '@/components/providers/catalogue-imports/RebuildButton'
import { Loaded } from '@/components/providers/Loaded'
import { faults, Stats } from '@/components/providers/Stats'
import { CARD_API_DOMAIN } from '@/lib/catalogue/cards/card-images'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import {
  CARD_IMAGES_KEY,
  cardImagesQuery,
  copyCardImages,
  failedCardImagesQuery,
  IMAGE_BATCH,
} from '@/lib/staff/card-upkeep/card-upkeep-queries'

export function CardImagesPanel() {
  const audit = useQuery(cardImagesQuery())
  const failures = useQuery(failedCardImagesQuery())
  const copy = useConsoleAction(copyCardImages)
  return (
    <>
      <ConsoleCard
        title="Card Image Coverage"
        note="Tracks how many cards are served from Holvane-owned storage vs. third-party CDNs."
        actions={
          <RebuildButton
            label="Rebuild Coverage Report"
            isFetching={audit.isFetching}
            refreshes={CARD_IMAGES_KEY}
          />
        }
      >
        <Loaded query={audit}>
          {(counts) => (
            <>
              <Stats
                stats={[
                  ['Total cards', counts.total],
                  ['Holvane-hosted', counts.synced, 'gold'],
                  ['Coverage', `${counts.coverage_pct}%`, 'gold'],
                  faults('Failed', counts.failed),
                  [CARD_API_DOMAIN, counts.optcgapi],
                  ['Bandai', counts.bandai],
                  ['Other host', counts.other],
                  faults('Missing URL', counts.missing),
                ]}
              />
              <CopyButtons copy={copy} batch={IMAGE_BATCH} canRetry={counts.failed > 0} />
            </>
          )}
        </Loaded>
      </ConsoleCard>
      <ConsoleCard title="Failed Image Syncs">
        <Loaded query={failures}>
          {(cards) => (
            <FailedCopies
              idTitle="Code"
              rows={cards.map((card) => ({ ...card, id: card.code }))}
              copy={copy}
            />
          )}
        </Loaded>
      </ConsoleCard>
    </>
  )
}
