/*
 * Filters the coverage of the expansions and refreshes it on demand. The fields write into one
 * filters object, and the coverage query takes that object with its search and series replaced by
 * delayed copies. The answer brings both the rows for the list and the series names for one of the
 * selects. Refreshing invalidates the queries for coverage, expansions and status, so other views
 * that use them are updated as well.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { RefreshCwIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Checkbox } from '@/components/ui/checkbox'
import { SearchInput } from '@/components/ui/search-input'
import { Select } from '@/components/ui/select'
import { cn } from '@/lib/base/cn'
import { toast } from '@/lib/base/toast'
import { useDebouncedValue } from '@/lib/base/use-debounced-value'
import {
  COVERAGE_KEY,
  coverageQuery,
  expansionsQuery,
  statusQuery,
} from '@/lib/providers/scrydex/pokemon/pokemon-queries'
import { ConsoleCard } from '../../ConsoleCard'
import { Loaded } from '../../Loaded'
import { CoverageList, STATUS_LABEL } from './CoverageList'

/**
 * Typing 'base' with shorter gaps than this between the letters leads to one query for the whole
 * word, not four.
 */
const TYPING_PAUSE_MS = 300

export function CoverageTab() {
  const queryClient = useQueryClient()
  // Holds what the fields show at this moment, without delay. An empty string is the value of the
  // 'All' options and stands for no filter.
  const [filters, setFilters] = useState({
    status: '',
    language: '',
    series: '',
    search: '',
    includePocket: false,
  })
  // Lets a field pass just the part it changes. It merges into the filters of the current render,
  // so two calls in the same event would lose the first change; put both parts into one call
  // instead.
  const change = (part: Partial<typeof filters>) => setFilters({ ...filters, ...part })
  const search = useDebouncedValue(filters.search, TYPING_PAUSE_MS)
  const series = useDebouncedValue(filters.series, TYPING_PAUSE_MS)
  // The delayed values must come after the spread, or the immediate ones would win and the pause
  // would have no effect. Language, status and the Pocket checkbox are not delayed and take effect
  // at once.
  const query = useQuery(coverageQuery({ ...filters, search, series }))
  // Includes the chosen series even if no row has it. Otherwise, the select would show "All series" although
  // the filter still applies.
  const seriesNames = [...new Set([...(query.data?.series ?? []), filters.series])].filter(Boolean)

  // Goes through the keys one after the other, since each await lasts until the refetches of the
  // mounted queries under that key have settled. Keys match by their beginning, so a short key
  // also covers the longer ones that start with it. Queries that aren't mounted are marked stale
  // and load again at their next use.
  async function refresh() {
    for (const queryKey of [COVERAGE_KEY, expansionsQuery().queryKey, statusQuery().queryKey]) {
      await queryClient.invalidateQueries({ queryKey })
    }
    // Comes after the loop so that the message doesn't appear while the old figures are still on
    // screen.
    toast.success('Coverage updated')
  }

  return (
    <ConsoleCard
      title="Sync Coverage"
      note="Coverage is calculated from Holvane's cached database. Use Refresh coverage after sync jobs to update this panel."
      actions={
        <Button size="sm" disabled={query.isFetching} onClick={refresh}>
          <RefreshCwIcon aria-hidden className={cn(query.isFetching && 'animate-spin')} />
          Refresh coverage
        </Button>
      }
    >
      <div className="grid grid-cols-1 gap-2 sm:grid-cols-3">
        <SearchInput
          aria-label="Search name"
          placeholder="Search name…"
          className="col-span-full"
          value={filters.search}
          onValueChange={(text) => change({ search: text })}
        />
        <Select
          aria-label="Language"
          value={filters.language}
          onChange={({ target }) => change({ language: target.value })}
        >
          <option value="">All languages</option>
          <option value="en">English</option>
          <option value="ja">Japanese</option>
        </Select>
        <Select
          aria-label="Series"
          value={filters.series}
          onChange={({ target }) => change({ series: target.value })}
        >
          <option value="">All series</option>
          {seriesNames.map((name) => (
            <option key={name} value={name}>
              {name}
            </option>
          ))}
        </Select>
        <Select
          aria-label="Status"
          value={filters.status}
          onChange={({ target }) => change({ status: target.value })}
        >
          <option value="">All statuses</option>
          {Object.entries(STATUS_LABEL).map(([status, label]) => (
            <option key={status} value={status}>
              {label}
            </option>
          ))}
        </Select>
        <Checkbox
          className="col-span-full"
          label="Include Pokémon TCG Pocket (digital, excluded by default)"
          checked={filters.includePocket}
          onChange={({ target }) => change({ includePocket: target.checked })}
        />
      </div>
      <Loaded query={query}>{({ rows }) => <CoverageList rows={rows} />}</Loaded>
    </ConsoleCard>
  )
}
