import { SearchIcon, XIcon } from 'lucide-react'
import { type ComponentProps, useRef } from 'react'
import { IconButton } from './icon-button'
import { Input } from './input'

type SearchInputProps = Omit<
  ComponentProps<typeof Input>,
  'value' | 'type' | 'leading' | 'trailing' | 'ref'
> & {
  value: string
  onValueChange: (value: string) => void
}

/** Without a `Field` around it, it needs an `aria-label`. */
export function SearchInput({ value, onValueChange, ...props }: SearchInputProps) {
  const input = useRef<HTMLInputElement>(null)

  function clear() {
    onValueChange('')
    input.current?.focus()
  }

  return (
    <Input
      type="search"
      enterKeyHint="search"
      autoComplete="off"
      {...props}
      ref={input}
      value={value}
      onChange={(event) => onValueChange(event.target.value)}
      leading={<SearchIcon aria-hidden className="size-5" />}
      trailing={
        value && (
          <IconButton label="Clear search" onClick={clear}>
            <XIcon />
          </IconButton>
        )
      }
    />
  )
}
