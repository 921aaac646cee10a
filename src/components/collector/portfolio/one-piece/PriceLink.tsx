import { Link } from '@tanstack/react-router'
import type { ComponentProps } from 'react'

type Print = { cardCode: string; raritySection: string; variantIndex: number }

export function PriceLink({ print, ...props }: Omit<ComponentProps<'a'>, 'href'> & { print: Print }) {
  const { cardCode, raritySection, variantIndex } = print
  return (
    <Link
      {...props}
      to="/price/$cardCode/$raritySection/$variantIndex"
      params={{ cardCode, raritySection, variantIndex: String(variantIndex) }}
    />
  )
}
