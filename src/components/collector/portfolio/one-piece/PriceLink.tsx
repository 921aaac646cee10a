import { Link } from '@tanstack/react-router'
import type { ComponentProps } from 'react'
import { useOwnUrl } from '@/lib/catalogue/card-database/use-url-search'

type Print = { cardCode: string; raritySection: string; variantIndex: number }

/** Opens the price page of a print, which then links back to this page. */
export function PriceLink({ print, ...props }: Omit<ComponentProps<'a'>, 'href'> & { print: Print }) {
  const { cardCode, raritySection, variantIndex } = print
  const ownUrl = useOwnUrl()
  return (
    <Link
      {...props}
      to="/price/$cardCode/$raritySection/$variantIndex"
      params={{ cardCode, raritySection, variantIndex: String(variantIndex) }}
      search={{ from: ownUrl }}
      state={{ isOpenedFromList: true }}
    />
  )
}
