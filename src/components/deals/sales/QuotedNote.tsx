/** A party's note about a sale, if any. */
export function QuotedNote({ text }: { text: string | null }) {
  return text ? (
    <p className="wrap-anywhere whitespace-pre-line text-ink-soft text-sm italic">"{text}"</p>
  ) : null
}
