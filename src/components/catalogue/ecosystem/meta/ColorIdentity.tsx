/*
 * Shows a deck's color letters as dots in a badge, followed by the letters: "RG" gives a red dot,
 * a green dot and the text.
 */
import { Badge } from '@/components/ui/badge'
import { ownValue } from '@/lib/base/own-keys'

const COLOR_DOT = {
  R: 'bg-card-red',
  G: 'bg-card-green',
  U: 'bg-card-blue',
  P: 'bg-card-purple',
  B: 'bg-ground inset-ring inset-ring-card-black',
  Y: 'bg-card-yellow',
}

/**
 * A letter without an entry in COLOR_DOT still gets a faint dot.
 */
export function ColorIdentity({ colors, label }: { colors: string; label: string }) {
  if (!colors) return null
  return (
    <Badge variant="overlay" title={label || colors}>
      {[...colors].map((letter) => (
        <span
          key={letter}
          className={`size-2 rounded-full ${ownValue(COLOR_DOT, letter) ?? 'bg-ink-faint'}`}
        />
      ))}
      {colors}
    </Badge>
  )
}
