/*
 * Draws the controls that narrow a deck pool: its source, then leader, color and format. The pool
 * object owns all the state. The current values are read from it, and changes go back through
 * `chooseSource` and `changeFilters`. If the pool reports a failure, a retry notice appears below
 * the fields.
 */
import { Choice } from '@/components/audits/frame/Choice'
import { Field } from '@/components/ui/field'
import { QueryError } from '@/components/ui/query-error'
import { Select } from '@/components/ui/select'
import type { DeckPool, PoolSource } from '@/lib/audits/simulation-analytics/use-deck-pool'
import { type DeckFilters, deriveFilterOptions } from '@/lib/decks/library/library-deck'

const SOURCE_LABELS: Record<PoolSource, string> = {
  starter: 'Starter Decks',
  public: 'Public Decks',
  mine: 'My Decks',
  all: 'All Deck Sources',
}

export function DeckPoolFields({ pool, sources }: { pool: DeckPool; sources: PoolSource[] }) {
  // The choices are derived from the pool's decks and are not a fixed list, so they change along
  // with `libraryDecks`.
  const { leaders, colors, formats } = deriveFilterOptions(pool.libraryDecks)

  // Builds one filter field. `'all'` is put in front as the value for no restriction: the colors
  // `['Red']` give the options All colors and Red. The computed key sends just the changed field
  // to `changeFilters`. With no library decks there is nothing to choose from, so the field is
  // disabled.
  const filter = (field: keyof DeckFilters, label: string, all: string, values: string[]) => (
    <Choice
      label={label}
      value={pool.filters[field]}
      options={[['all', all], ...values.map((value) => [value, value] as const)]}
      disabled={pool.libraryDecks.length === 0}
      onChange={(value) => pool.changeFilters({ [field]: value })}
    />
  )

  return (
    <>
      <div className="grid grid-cols-2 gap-3 max-[22.5rem]:*:col-span-2 max-sm:*:nth-[-n+2]:col-span-2 md:grid-cols-4">
        <Field label="Deck Source">
          <Select
            value={pool.source}
            onChange={({ target }) => pool.chooseSource(target.value as PoolSource)}
          >
            {sources.map((source) => {
              // The user's own decks need an account. The option stays listed but can't be chosen
              // when signed out, and its text says why.
              const needsSignIn = source === 'mine' && !pool.isSignedIn
              return (
                <option key={source} value={source} disabled={needsSignIn}>
                  {SOURCE_LABELS[source]}
                  {needsSignIn && ' (sign in)'}
                </option>
              )
            })}
          </Select>
        </Field>
        {filter('leader', 'Leader', 'All leaders', leaders)}
        {filter('color', 'Color', 'All colors', colors)}
        {filter('format', 'Format', 'All formats', formats)}
      </div>
      {pool.failed && <QueryError compact replacesRouteContent={false} onRetry={pool.failed.retry} />}
    </>
  )
}
