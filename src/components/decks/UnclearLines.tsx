import { Notice } from '@/components/ui/notice'
import { describeUnclear } from '@/lib/decks/deck-wording'

export function UnclearLines({ lines }: { lines: string[] | undefined }) {
  return lines && <Notice tone="warn">{describeUnclear(lines)}</Notice>
}
