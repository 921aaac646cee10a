/*
 * Connects the shared language picker to the URL's lang parameter.
 */
import { type CatalogueLanguage, LanguageSelect } from '@/components/catalogue/card-database/LanguageSelect'
import { useUrlSearch } from '@/lib/catalogue/card-database/use-url-search'

/** Switches the catalogue's language. A URL without `lang` means Japanese. */
export function OnePieceLanguageSelect({ value }: { value: CatalogueLanguage }) {
  const { change } = useUrlSearch()
  // Picking Japanese sets lang to undefined, which drops it from the URL, so the default language
  // has one address and not two.
  return (
    <LanguageSelect
      value={value}
      onChange={(lang) => change({ lang: lang === 'JP' ? undefined : lang })}
      englishHint="English One Piece database"
    />
  )
}
