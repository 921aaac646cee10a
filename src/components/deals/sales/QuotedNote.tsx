/** What a party wrote about a sale, if anything. */
export function QuotedNote({ text }: { text: string | null }) {
  return text ? (
    <p className="wrap-anywhere whitespace-pre-line text-ink-soft text-sm italic">"{text}"</p>
  ) : null
}
