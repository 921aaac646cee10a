/*
 * Defines which tabs and page links the staff console has, how they are grouped and who gets to
 * see them. One ordered table holds the groups, and the functions below it narrow it by role:
 * `visibleGroups` filters the groups, `visibleTabs` flattens what is left, and `canSeeTab` looks
 * an id up in that result. Since they build on each other, a change to a group's `seenBy` reaches
 * all three.
 */
import type { LinkProps } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { EffectCoverageBadge } from '@/components/audits/effect-coverage/EffectCoverageBadge'
import { GameScopedPanel } from './GameScopedPanel'
import * as panels from './marketplace-panels'
import { SalesTab } from './SalesTab'
import * as tools from './tool-panels'

/**
 * The `id` must be unique across the groups, because `canSeeTab` looks it up without knowing the
 * group. `content` is an element created when this module loads, which runs no panel code until it
 * is rendered.
 */
export type AdminTab = {
  /** Used in links to the console: /admin?tab=flagged */
  id: string
  /**
   * A node and not just a string, since Effect Coverage has a badge beside its name.
   */
  label: ReactNode
  /** Its code is loaded when the tab is first opened. It is mounted only while the tab is open. */
  content: ReactNode
}

/**
 * Visibility is set for a whole group, so a tab for a different audience has to go in another
 * group.
 */
export type TabGroup = {
  /**
   * Plain text, because `NavGroup` also uses it as the `aria-label` of the tab list and of the
   * links.
   */
  label: string
  /**
   * Groups for `staff` are shown to admins as well; those for `admins` are hidden from other
   * staff.
   */
  seenBy: 'staff' | 'admins'
  tabs: AdminTab[]
  /** Separate pages, listed after the tabs. */
  links?: { label: string; to: LinkProps['to'] }[]
}

/** The console's tabs, in their order. */
const TAB_GROUPS: TabGroup[] = [
  {
    label: 'Overview',
    seenBy: 'admins',
    tabs: [
      { id: 'overview', label: 'Overview', content: <panels.OverviewTab /> },
      { id: 'analytics', label: 'Analytics', content: <panels.AnalyticsTab /> },
    ],
  },
  {
    label: 'Marketplace Moderation',
    seenBy: 'staff',
    tabs: [
      { id: 'pending', label: 'Pending', content: <panels.ModerationList tab="pending" /> },
      { id: 'flagged', label: 'Flagged', content: <panels.ModerationList tab="flagged" /> },
      { id: 'approved', label: 'Active', content: <panels.ModerationList tab="approved" /> },
      { id: 'sold', label: 'Sold Listings', content: <panels.ModerationList tab="sold" /> },
      { id: 'sales', label: 'Verified Sales', content: <SalesTab /> },
      { id: 'reports', label: 'Reports', content: <panels.OpenReports /> },
    ],
  },
  {
    label: 'User Management',
    seenBy: 'admins',
    tabs: [
      { id: 'users', label: 'Users', content: <panels.UserList /> },
      { id: 'trust', label: 'Trust', content: <panels.AdminTrustPanel /> },
      { id: 'strikes', label: 'Strikes', content: <panels.StrikeList /> },
      { id: 'breakers', label: 'Breakers', content: <panels.BreakerApplicationsPanel /> },
      { id: 'verifications', label: 'Verifications', content: <panels.SellerVerificationsPanel /> },
      { id: 'showcase', label: 'Showcase', content: <panels.AdminShowcasePanel /> },
    ],
  },
  {
    label: 'Developer Tools',
    seenBy: 'admins',
    tabs: [
      { id: 'logs', label: 'Logs', content: <tools.AuditLog /> },
      {
        id: 'card-db',
        label: 'Card Database',
        content: (
          <GameScopedPanel
            onePiece={
              <>
                <tools.DozadIngestionPanel />
                <tools.CardDatabasePanel />
              </>
            }
            pokemon={<tools.PokemonDatabasePanel />}
          />
        ),
      },
      {
        id: 'card-images',
        label: 'Card Images',
        content: (
          <GameScopedPanel onePiece={<tools.CardImagesPanel />} pokemon={<tools.PokemonImagesPanel />} />
        ),
      },
      { id: 'card-misses', label: 'Bad Misses', content: <tools.MissingCardsQueuePanel /> },
      { id: 'deck-library', label: 'Deck Library', content: <tools.DeckLibraryPanel /> },
      {
        id: 'effect-coverage',
        label: (
          <>
            Effect Coverage <EffectCoverageBadge />
          </>
        ),
        content: <tools.EffectCoveragePanel />,
      },
      { id: 'ai-analytics', label: 'AI Analytics', content: <tools.AiAnalyticsTab /> },
      { id: 'sim-audits', label: 'Simulator Audits', content: <tools.SimulatorAuditsTab /> },
      {
        id: 'meta-coverage-lab',
        label: 'Meta Deck Coverage Lab',
        content: <tools.MetaDeckCoverageLabPanel />,
      },
      { id: 'yuyutei', label: 'One Piece Yuyutei Registry', content: <tools.YuyuteiPricesPanel /> },
      { id: 'gundam-yuyutei', label: 'Gundam Yuyutei Registry', content: <tools.GundamYuyuteiPanel /> },
    ],
    links: [
      { label: 'Scrydex', to: '/admin/scrydex' },
      { label: 'PokemonPriceTracker', to: '/admin/pokemon-price-tracker' },
      { label: 'Riftbound Scrydex', to: '/admin/riftbound-scrydex' },
      { label: 'One Piece EN Scrydex', to: '/admin/op-en-scrydex' },
      { label: 'Lorcana Scrydex', to: '/admin/lorcana-scrydex' },
      { label: 'Sync Automation', to: '/admin/sync-automation' },
      { label: 'Grading Upside', to: '/admin/insights/grading-upside' },
    ],
  },
]

/**
 * An admin gets the whole table, and other staff get Marketplace Moderation alone. `filter` keeps
 * the table's order, so the first visible tab is `overview` for an admin and `pending` for the
 * others.
 */
export const visibleGroups = (isAdmin: boolean) =>
  TAB_GROUPS.filter(({ seenBy }) => isAdmin || seenBy === 'staff')

/** Returns the tabs that the user may see. The first one is open by default. */
export const visibleTabs = (isAdmin: boolean) => visibleGroups(isAdmin).flatMap((group) => group.tabs)

/**
 * False for undefined and for an id that matches no tab, as well as for a tab outside the user's
 * groups: `users` gives true for an admin and false for other staff. Pages under `links` have no
 * id and are not covered.
 */
export const canSeeTab = (tab: string | undefined, isAdmin: boolean) =>
  visibleTabs(isAdmin).some(({ id }) => id === tab)
