/**
 * Renders a fixed line of two texts, pushed to opposite ends, above a bottom padding.
 */
export function Footer() {
  return (
    <footer className="border-line/60 border-t pb-safe-20">
      <div className="mx-auto flex max-w-3xl justify-between px-4 py-5 text-ink-faint text-xs">
        <span>Holvane Marketplace</span>
        <span>PH</span>
      </div>
    </footer>
  )
}
