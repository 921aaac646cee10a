/*
 * Shows one card of the test hand in a modal dialog, with its picture, its main facts and its role
 * tags. The database card inside `lookup` is optional, and each part falls back to the bare
 * deck-list name or is left out without it. `isAdmin` from the auth context decides whether the
 * tags can be edited or are just listed, and it changes the footer to match. The dialog keeps no
 * tags of its own: a toggle goes up through `onToggleTag`, and the new tags come back as props.
 */
import { LayersIcon } from 'lucide-react'
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { pluralize } from '@/lib/base/pluralize'
import { RoleList, TagEditor } from './CardRoles'
import type { HandCard } from './PlaceholderCard'

/**
 * `onToggleTag` gets the tag alone, so the caller has to bind it to the right card name.
 */
type HandCardDialogProps = HandCard & { tcg: string; onToggleTag: (tag: string) => void; onClose: () => void }

/**
 * The dialog is open for as long as it is mounted. Both the dialog's own close event and the
 * footer button call `onClose`, and the caller must then stop rendering it.
 */
export function HandCardDialog({ name, tags, lookup, tcg, onToggleTag, onClose }: HandCardDialogProps) {
  const { isAdmin } = useAuth()
  const card = lookup?.card
  // Cost and power are compared with null so that a real 0 still gives "Cost 0", while a counter
  // of 0 is dropped. Entries that come out false, null or empty are skipped when the badges are
  // drawn.
  const facts = [
    card?.cost != null && `Cost ${card.cost}`,
    card?.counter && `${card.counter} Counter`,
    card?.type,
    card?.color,
    card?.power != null && `${card.power} Power`,
  ]
  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent title={card?.name ?? name} description={card?.cardCode && <code>{card.cardCode}</code>}>
        <DialogBody tabIndex={0} className="outline-offset-[-2px]">
          <CardArt name={name} lookup={lookup} />
          <div className="flex flex-wrap justify-center gap-1.5 empty:hidden">
            {facts.map((fact) => (fact ? <Badge key={fact}>{fact}</Badge> : null))}
            {!card && lookup?.code && <Badge tone="bad">No DB match</Badge>}
          </div>
          {isAdmin ? (
            <TagEditor name={name} tcg={tcg} tags={tags} onToggle={onToggleTag} />
          ) : (
            <RoleList tags={tags} />
          )}
        </DialogBody>
        <DialogFooter className="items-center">
          <p className="text-ink-soft text-sm">
            {isAdmin ? `${pluralize(tags.length, 'tag')} set` : 'Read-only'}
          </p>
          <Button onClick={onClose}>{isAdmin ? 'Done' : 'Close'}</Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}

function CardArt({ name, lookup }: Omit<HandCard, 'tags'>) {
  // Holds the URL that failed, not a flag, so a different image for the card is tried afresh
  // without a reset.
  const [failedImage, setFailedImage] = useState<string | null>(null)
  const card = lookup?.card
  // `||` also skips an empty `imageUrl`, where `??` would keep it and hide `card.image`.
  const image = card?.imageUrl || card?.image
  return (
    <div className="relative mx-auto flex aspect-5/7 w-44 shrink-0 flex-col items-center justify-center gap-1 overflow-hidden rounded-md bg-ground text-center">
      {image ? (
        image !== failedImage && (
          <img
            src={image}
            alt={card.name}
            className="size-full object-cover"
            onError={() => setFailedImage(image)}
          />
        )
      ) : (
        <>
          <LayersIcon aria-hidden className="size-7 text-ink-faint" />
          <span className="wrap-anywhere px-2 font-semibold">{card?.name ?? name}</span>
          {!card && <span className="text-ink-faint text-xs">No image</span>}
        </>
      )}
      {card && (
        <Badge tone="good" variant="overlay" className="absolute top-1.5 right-1.5">
          DB
        </Badge>
      )}
    </div>
  )
}
