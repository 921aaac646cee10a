export type BackTarget = { label: string; tab: string }

/** The console tab that a listing's back link opens, keyed by the value of `returnTo`. */
const RETURN_MAP: Record<string, BackTarget> = {
  'marketplace-pending': { label: 'Pending', tab: 'pending' },
  'marketplace-flagged': { label: 'Flagged', tab: 'flagged' },
  'marketplace-approved': { label: 'Active', tab: 'approved' },
  'marketplace-active': { label: 'Active', tab: 'approved' },
  'marketplace-sold': { label: 'Sold Listings', tab: 'sold' },
  'marketplace-sales': { label: 'Verified Sales', tab: 'sales' },
  'marketplace-reports': { label: 'Reports', tab: 'reports' },
}

export function findBackTarget(returnTo: string | undefined): BackTarget {
  return (
    (Object.hasOwn(RETURN_MAP, returnTo ?? '') && RETURN_MAP[returnTo!]) || {
      label: 'Moderation',
      tab: 'pending',
    }
  )
}
