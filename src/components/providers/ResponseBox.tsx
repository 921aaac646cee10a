/** A provider's raw response. */
export function ResponseBox({ answer, label = 'Answer' }: { answer: unknown; label?: string }) {
  return (
    <section
      aria-label={label}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard has to scroll it
      tabIndex={0}
      className="scrollbar-thin max-h-96 overflow-y-auto rounded-sm bg-ground p-3"
    >
      <pre className="wrap-anywhere whitespace-pre-wrap font-mono text-xs">
        {JSON.stringify(answer, null, 2)}
      </pre>
    </section>
  )
}
