/*
 * Imports a pasted deck list in two steps inside one dialog: first the text, then a preview of the
 * cards found for it. The text, the preview and the progress flag live in listImport, and this
 * code only picks what to show from them. Resolving turns the text into a preview, going back
 * returns to the text, and committing adds the result to the deck.
 */
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Textarea } from '@/components/ui/textarea'
import type { ImportPreview } from '@/lib/decks/builder/import-list'
import type { DeckImport } from '@/lib/decks/builder/use-deck-import'
import { CardThumb, UnknownThumb } from '../CardThumb'
import { UnclearLines } from '../UnclearLines'

/**
 * The presence of a preview decides the step, for the body and both footer buttons alike. Without
 * one the buttons are Cancel and Resolve cards, with one they are Back and Add to deck. These
 * tests must agree, or a label would no longer match its action.
 */
export function ImportDialog({ listImport }: { listImport: DeckImport }) {
  // While isResolving is true the field is read-only, so the text can't drift away from the list
  // being looked up. Text of nothing but spaces or line breaks trims to an empty string and keeps
  // the main button disabled.
  const { text, preview, isResolving } = listImport
  return (
    <Dialog open={listImport.isOpen} onOpenChange={listImport.dismiss}>
      <DialogContent
        title="Import deck list"
        description={
          <span className="[&_code]:whitespace-nowrap">
            Paste a list. Accepts <code>4 OP05-106</code>, <code>4x OP05-106</code>, <code>OP05-106 x4</code>,
            or <code>OP05 106 x4</code>. We'll resolve each card from the One Piece database.
          </span>
        }
      >
        <DialogBody>
          {preview ? (
            <Preview preview={preview} unclear={listImport.unclear} />
          ) : (
            <Textarea
              aria-label="Deck list"
              rows={10}
              spellCheck={false}
              readOnly={isResolving}
              className="font-mono"
              placeholder={'4 OP05-106\n4 OP11-106\n2 EB03-056'}
              value={text}
              onChange={(event) => listImport.setText(event.target.value)}
            />
          )}
        </DialogBody>
        <DialogFooter className="*:px-3">
          <Button onClick={preview ? listImport.back : listImport.cancel}>
            {preview ? 'Back' : 'Cancel'}
          </Button>
          <Button
            variant="main"
            disabled={!text.trim()}
            busy={isResolving}
            onClick={preview ? listImport.commit : listImport.resolve}
          >
            {preview ? 'Add to deck' : 'Resolve cards'}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}

/**
 * The unclear lines come beside the preview, not inside it; the value may be undefined, and
 * UnclearLines receives it as it is.
 */
type PreviewProps = { preview: ImportPreview; unclear: string[] | undefined }

/**
 * The badges count list items, not copies: one item with quantity 4 and one with quantity 2 read
 * as "2 matched". Unknown items come after the matched ones and tell a failed lookup, which is
 * worth another try, from a code that was not found. Both kinds are still added on commit.
 */
function Preview({ preview: { matched, unknown }, unclear }: PreviewProps) {
  // Both lists below number their keys from 0. They don't collide, because React keeps keys
  // separate for each array, but merging the two arrays into one would need new keys.
  return (
    <>
      <div role="status" className="flex gap-2">
        <Badge tone="good">{matched.length} matched</Badge>
        {unknown.length > 0 && <Badge tone="warn">{unknown.length} unknown</Badge>}
      </div>
      <UnclearLines lines={unclear} />
      <ul
        aria-label="Cards of the list"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard has to reach what scrolls
        tabIndex={0}
        className="grid max-h-[50dvh] gap-2 overflow-y-auto *:flex *:items-center *:gap-3"
      >
        {matched.map(({ card, qty }, line) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two lines may name one card, and the list never changes
          <li key={line}>
            <CardThumb card={card} />
            <div className="min-w-0 flex-1">
              <p className="font-semibold text-md">{card.name}</p>
              <p className="text-ink-soft text-xs">{card.cardCode}</p>
            </div>
            <span className="price">×{qty}</span>
          </li>
        ))}
        {unknown.map(({ code, qty, hasFailed }, line) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: as above
          <li key={line} className="text-warn">
            <UnknownThumb />
            <div className="min-w-0 flex-1">
              <p className="wrap-anywhere font-semibold text-md">
                {code} — {hasFailed ? 'could not be looked up' : 'not found'}
              </p>
              <p className="text-ink-soft text-xs">
                {hasFailed && 'Go back to try again. '}
                Will be added as Unknown card. You can resolve it later.
              </p>
            </div>
            <span className="price">×{qty}</span>
          </li>
        ))}
      </ul>
    </>
  )
}
