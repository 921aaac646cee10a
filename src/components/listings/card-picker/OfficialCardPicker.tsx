import { SearchIcon, XIcon } from 'lucide-react'
import { type KeyboardEvent, useEffect, useId, useRef, useState } from 'react'
import { Field } from '@/components/ui/field'
import { IconButton } from '@/components/ui/icon-button'
import { Input } from '@/components/ui/input'
import { selectOnFocus } from '@/components/ui/select-on-focus'
import { useIsMobile } from '@/lib/base/use-is-mobile'
import { searchExample } from '@/lib/listings/card-picker/card-texts'
import type { PickedCard } from '@/lib/listings/card-picker/picked-card'
import { useCardSearch } from '@/lib/listings/card-picker/use-card-search'
import { OfficialCardOption } from './OfficialCardOption'

type OfficialCardPickerProps = {
  game: string
  /** The print language of the listing: Japanese cards have a catalogue of their own. */
  language: string
  initialQuery?: string
  selectedCode: string | null
  onPick: (card: PickedCard) => void
  onClear: () => void
}

/** Searches for the official card of a listing. The parent stores the chosen one. */
export function OfficialCardPicker({
  game,
  language,
  initialQuery = '',
  selectedCode,
  onPick,
  onClear,
}: OfficialCardPickerProps) {
  const [typed, setTyped] = useState(initialQuery)
  const [isOpen, setIsOpen] = useState(false)
  const [active, setActive] = useState(-1)
  const { isShown, isSearching, cards } = useCardSearch(game, language, typed, isOpen)
  const isMobile = useIsMobile()
  const listId = useId()
  const picker = useRef<HTMLDivElement>(null)
  const input = useRef<HTMLInputElement>(null)

  useEffect(() => {
    if (!isOpen) return
    const closeFromOutside = ({ target }: PointerEvent) => {
      if (!picker.current?.contains(target as Node)) setIsOpen(false)
    }
    document.addEventListener('pointerdown', closeFromOutside)
    return () => document.removeEventListener('pointerdown', closeFromOutside)
  }, [isOpen])

  // On a phone, the list only fits above the keyboard if the box is at the top of the screen. Browsers scroll
  // by themselves while the user types, so this scrolls again when the results have loaded.
  const isAnswered = isShown && !isSearching
  useEffect(() => {
    if (isMobile && (isOpen || isAnswered))
      picker.current?.scrollIntoView({ block: 'start', behavior: 'smooth' })
  }, [isMobile, isOpen, isAnswered])

  // Focuses the search box after a card was removed, so that the user can choose another one.
  const hadCard = useRef(false)
  useEffect(() => {
    if (hadCard.current && !selectedCode) input.current?.focus()
    hadCard.current = selectedCode !== null
  }, [selectedCode])

  function search(text: string) {
    setTyped(text)
    setIsOpen(true)
    setActive(-1)
  }

  function pick(card: PickedCard) {
    setTyped(card.name)
    setIsOpen(false)
    // Closes the phone's keyboard, which would hide the chosen card.
    if (isMobile) input.current?.blur()
    onPick(card)
  }

  function clear() {
    search('')
    input.current?.focus()
    onClear()
  }

  function handleKey(event: KeyboardEvent) {
    const step = event.key === 'ArrowDown' ? 1 : event.key === 'ArrowUp' ? -1 : 0
    const card = cards[active]
    if (step !== 0) {
      setIsOpen(true)
      setActive(isShown ? Math.min(Math.max(active + step, 0), cards.length - 1) : 0)
    } else if (event.key === 'Enter') {
      // Enter in the search never submits the form around it.
      if (isShown && card) pick(card)
    } else if (event.key === 'Escape' && isOpen) setIsOpen(false)
    else return
    event.preventDefault()
  }

  return (
    <div ref={picker} className="relative">
      <Field
        required
        label={
          <>
            Select Card <span className="text-bad">*</span>{' '}
            <span className="font-normal text-ink-faint">— official Holvane database</span>
          </>
        }
      >
        <Input
          ref={input}
          role="combobox"
          aria-expanded={isShown}
          aria-controls={isShown ? listId : undefined}
          aria-autocomplete="list"
          aria-activedescendant={isShown && cards[active] ? `${listId}-${active}` : undefined}
          autoComplete="off"
          autoCorrect="off"
          spellCheck={false}
          enterKeyHint="search"
          placeholder={searchExample(game)}
          value={typed}
          onChange={(event) => search(event.target.value)}
          onFocus={(event) => {
            selectOnFocus(event)
            setIsOpen(true)
          }}
          onBlur={({ relatedTarget }) => {
            if (relatedTarget && !picker.current?.contains(relatedTarget)) setIsOpen(false)
          }}
          onKeyDown={handleKey}
          leading={<SearchIcon aria-hidden className="size-5" />}
          trailing={
            typed && (
              <IconButton label="Clear" onClick={clear}>
                <XIcon />
              </IconButton>
            )
          }
        />
      </Field>
      {isShown && (
        <div className="absolute inset-x-0 top-full z-30 mt-1.5 max-h-80 overflow-y-auto overscroll-contain rounded-md bg-raised shadow-float inset-ring inset-ring-line">
          {cards.length === 0 && (
            <p role="status" className="p-4 text-ink-soft text-sm">
              {isSearching ? 'Searching…' : 'No matches. Keep typing or fill the fields manually.'}
            </p>
          )}
          <div role="listbox" id={listId} aria-label="Official cards">
            {cards.map((card, index) => (
              <OfficialCardOption
                key={`${card.code} ${card.variantKey}`}
                id={`${listId}-${index}`}
                game={game}
                card={card}
                isActive={index === active}
                isPicked={card.code === selectedCode}
                onPick={() => pick(card)}
              />
            ))}
          </div>
        </div>
      )}
    </div>
  )
}
