/*
 * Renders two chips for choosing the language of a game's catalogue. It keeps no state: a click
 * reports the language to the parent, whose `value` then decides which chip is selected.
 */
import type { ReactNode } from 'react'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'

export type CatalogueLanguage = 'JP' | 'EN'

type LanguageSelectProps = {
  value: CatalogueLanguage
  onChange: (language: CatalogueLanguage) => void
  englishHint: string
  englishTag?: ReactNode
}

/** Switches between the Japanese and the English half of a game's database. */
export function LanguageSelect({ value, onChange, englishHint, englishTag }: LanguageSelectProps) {
  // Neither handler compares with `value`, so `onChange` should cope with the current language.
  return (
    <ChipRow wrap aria-label="Language" className="items-center">
      <Chip selected={value === 'JP'} onClick={() => onChange('JP')}>
        Japanese
      </Chip>
      <Chip selected={value === 'EN'} title={englishHint} onClick={() => onChange('EN')}>
        English {englishTag}
      </Chip>
    </ChipRow>
  )
}
