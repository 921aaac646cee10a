export type BackTarget = { label: string; tab: string }

/** The console's tab to go back to from a listing, by the value of `returnTo`. */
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
