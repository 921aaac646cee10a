import {
  BriefcaseIcon,
  CalculatorIcon,
  DownloadIcon,
  HomeIcon,
  type LucideIcon,
  MessageCircleIcon,
  PlusIcon,
  SearchIcon,
} from 'lucide-react'

export type TabItem = {
  to: string
  label: string
  icon: LucideIcon
  needsSignIn?: boolean
  isPrimary?: boolean
}

export const TABS: TabItem[] = [
  { to: '/', label: 'Home', icon: HomeIcon },
  { to: '/browse', label: 'Market', icon: SearchIcon },
  { to: '/card-database', label: 'Card DB', icon: CalculatorIcon },
  { to: '/sell', label: 'Sell', icon: PlusIcon, needsSignIn: true, isPrimary: true },
  { to: '/portfolio', label: 'Portfolio', icon: BriefcaseIcon, needsSignIn: true },
  { to: '/messages', label: 'Inbox', icon: MessageCircleIcon, needsSignIn: true },
  { to: '/download', label: 'Download', icon: DownloadIcon },
]

export function isTabActive(tabPath: string, path: string): boolean {
  return path === tabPath || (tabPath !== '/' && path.startsWith(`${tabPath}/`))
}

const SELL_HIDDEN =
  /^\/sell(\/|$)|^\/listing\/[^/]+\/edit\/?$|^\/(auctions|lf)\/new|^\/(login|signup|forgot-password|reset-password)$|^\/(admin|review\/|sale-confirmation\/)/

/**
 * Whether a page hides the big "Sell" button: selling pages don't need it, and on others, such as sign-in, it
 * would only distract.
 */
export function isSellHidden(path: string): boolean {
  return SELL_HIDDEN.test(path)
}
