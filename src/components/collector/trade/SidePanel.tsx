/*
 * Edits one side of a trade: its items, its cash and the resulting total. The side itself lives in
 * the parent, and changes go up as updater functions rather than finished values. Item changes all
 * pass through `setItems`, which replaces the list and keeps the label and cash. The total is
 * recomputed from the `side` prop on every render.
 */
import { PlusIcon } from 'lucide-react'
import { AmountInput } from '@/components/ui/amount-input'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { Section } from '@/components/ui/section'
import { newItem, newUid, type TradeItem, type TradeSide } from '@/lib/collector/trade/trade-item'
import { rangeText, sideTotal } from '@/lib/collector/trade/valuation'
import { ItemCard } from './ItemCard'

type SidePanelProps = {
  side: TradeSide
  /** Takes an updater function, so that a slow lookup doesn't undo later changes. */
  setSide: (change: (side: TradeSide) => TradeSide) => void
}

export function SidePanel({ side, setSide }: SidePanelProps) {
  const { low, high } = sideTotal(side)
  // Builds on `current`, not on the `side` of this render, because an item's lookup may finish
  // after other edits were made.
  const setItems = (change: (items: TradeItem[]) => TradeItem[]) =>
    setSide((current) => ({ ...current, items: change(current.items) }))
  // A duplicate comes through here with a new `uid`. Sharing one would give two cards the same
  // React key and make `remove` and `changeItem` hit both.
  const append = (item: TradeItem) => setItems((items) => [...items, item])
  const remove = (uid: string) => setItems((items) => items.filter((item) => item.uid !== uid))
  // Finds the item by `uid`, not by position, so a late change still reaches the right one after
  // others are removed. If the item itself is gone, nothing matches and it isn't brought back.
  const changeItem = (uid: string, values: Partial<TradeItem>) =>
    setItems((items) => items.map((item) => (item.uid === uid ? { ...item, ...values } : item)))
  const setCash = (cash: string) => setSide((current) => ({ ...current, cash }))

  return (
    <Section
      className="mt-0"
      title={side.label}
      action={
        <Button size="sm" variant="ghost" onClick={() => append(newItem())}>
          <PlusIcon aria-hidden />
          Add item
        </Button>
      }
    >
      <div className="grid grid-cols-1 gap-2.5">
        {side.items.length === 0 && <p className="py-4 text-center text-ink-faint text-md">No items yet.</p>}
        {side.items.map((item) => (
          <ItemCard
            key={item.uid}
            item={item}
            onChange={(values) => changeItem(item.uid, values)}
            onRemove={() => remove(item.uid)}
            onDuplicate={() => append({ ...item, uid: newUid() })}
          />
        ))}
        <Field label="Cash added (₱)">
          <AmountInput
            placeholder="0"
            value={side.cash}
            onChange={(event) => setCash(event.target.value.replaceAll('-', ''))}
          />
        </Field>
        <FigureGrid className="grid-cols-1">
          <FigureTile label="Side total" value={rangeText(low, high)} />
        </FigureGrid>
      </div>
    </Section>
  )
}
