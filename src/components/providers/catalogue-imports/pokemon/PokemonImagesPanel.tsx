/*
 * Shows how many English cards have a hosted picture and lists the copies that failed, with
 * buttons to start or retry copying. Two queries feed the two cards separately, so one can still
 * be loading while the other shows its rows. Both cards share a single copy action, which ties the
 * buttons above the table to those inside it.
 */
import { useQuery } from '@tanstack/react-query'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Code } from '@/components/providers/cells'
import { Loaded } from '@/components/providers/Loaded'
import { faults, Stats } from '@/components/providers/Stats'
import {
  catalogueAuditQuery,
  copyPokemonImages,
  failedPokemonImagesQuery,
  POKEMON_IMAGE_BATCH,
  POKEMON_KEY,
} from '@/lib/providers/catalogue-imports/pokemon/pokemon-catalogue-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { CopyButtons, FailedCopies } from '../image-copies'
import { RebuildButton } from '../RebuildButton'

/**
 * Copies card pictures. The figures only cover the English catalogue; copying and its failures cover both
 * languages.
 */
export function PokemonImagesPanel() {
  const audit = useQuery(catalogueAuditQuery('en'))
  const failures = useQuery(failedPokemonImagesQuery())
  // Passed to CopyButtons and to FailedCopies alike. Creating a second action for the table would
  // give it a pending state of its own, unknown to the buttons in the first card.
  const copy = useConsoleAction(copyPokemonImages)
  // The external figure is a difference kept at zero or above: 500 external and 420 hosted give
  // 80, while 100 external and 130 hosted give 0 instead of -30. Syncing needs at least one card
  // in the catalogue, and retrying at least one failure in the audit. Failure rows gain an id
  // copied from card_id.
  return (
    <>
      <ConsoleCard
        title="Pokémon Image Coverage"
        note={
          <>
            Caches Pokémon TCG artwork into Holvane-owned storage at{' '}
            <Code>{'card-images/pokemon/{set}/{card}.jpg'}</Code>.
          </>
        }
        actions={
          <RebuildButton label="Rebuild Coverage" isFetching={audit.isFetching} refreshes={POKEMON_KEY} />
        }
      >
        <Loaded query={audit}>
          {({ totalCards, withImage, holvaneCoveragePct, failed, withExternalImage, missingImage }) => (
            <>
              <Stats
                stats={[
                  ['Total cards', totalCards],
                  ['Holvane-hosted', withImage, 'gold'],
                  ['Coverage', `${holvaneCoveragePct}%`, 'gold'],
                  faults('Failed', failed),
                  ['External (still on Pokémon CDN)', Math.max(0, withExternalImage - withImage)],
                  faults('No source image at all', missingImage),
                ]}
              />
              <CopyButtons
                copy={copy}
                batch={POKEMON_IMAGE_BATCH}
                canSync={totalCards > 0}
                canRetry={failed > 0}
              />
            </>
          )}
        </Loaded>
      </ConsoleCard>
      <ConsoleCard title="Failed Pokémon Image Syncs">
        <Loaded query={failures}>
          {(cards) => (
            <FailedCopies
              idTitle="Card"
              rows={cards.map((card) => ({ ...card, id: card.card_id }))}
              copy={copy}
            />
          )}
        </Loaded>
      </ConsoleCard>
    </>
  )
}
