/*
 * Lets an admin link each shop tile to one of a card's variants, with the tiles in one list and
 * the variants in another. Choosing an option or applying a suggestion in a `TileBox` calls
 * `onMap`, which saves the tile's price row id together with the variant's code. No choice is kept
 * in local state: the selects show the mappings found in `workspace`, so a change becomes visible
 * once the parent passes new data.
 */
import { XIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Picture } from '@/components/catalogue/card-database/Picture'
import { Code } from '@/components/providers/cells'
import { SmallSelect } from '@/components/providers/SmallSelect'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import type { VariantMappingWorkspace } from '@/lib/providers/yuyutei/mapping-workspace.server'
import { removeMapping, saveMapping } from '@/lib/providers/yuyutei/one-piece-queries'

type Tile = VariantMappingWorkspace['tiles'][number]
type Variant = VariantMappingWorkspace['variants'][number]

/**
 * Maps a card's variants to the shop's tiles. `code` is what the admin entered, which may be a printing of
 * the base card.
 */
export function MappingWorkspace({ code, workspace }: { code: string; workspace: VariantMappingWorkspace }) {
  const { tiles, variants } = workspace
  // Both mutations are shared by all tiles, so a running save locks the select and the Apply
  // button of every tile, and a running removal locks every remove button.
  const save = useConsoleAction(saveMapping)
  const remove = useConsoleAction(removeMapping)
  // This return must stay below the hooks, since React needs the same hooks on every render.
  // Without tiles there is nothing to map, so the variants are left out too. Tiles without
  // variants are still listed, each with only the unmapped option.
  if (tiles.length === 0) return <p className="text-ink-soft text-md">No Yuyutei tiles found for {code}.</p>

  return (
    <div className="grid grid-cols-1 items-start gap-4 md:grid-cols-[minmax(0,3fr)_minmax(0,2fr)]">
      <BoxList title={`Yuyutei rows (${tiles.length})`}>
        {tiles.map((tile) => (
          <TileBox
            key={tile.price_row_id}
            tile={tile}
            variants={variants}
            isSaving={save.isPending}
            isRemoving={remove.isPending}
            onMap={(holvaneCardId) => save.mutate({ priceRowId: tile.price_row_id, holvaneCardId })}
            onRemove={remove.mutate}
          />
        ))}
      </BoxList>
      <BoxList title={`Holvane variants (${variants.length})`}>
        {variants.length === 0 && <li className="text-ink-soft">No Holvane variants found for {code}.</li>}
        {variants.map((variant) => (
          <li key={variant.code}>
            <Pictured image={variant.image_url}>
              <p className="font-bold font-mono">{variant.code}</p>
              <p className="truncate text-ink-soft">{variant.name}</p>
              <p className="flex gap-1">
                {variant.rarity && <Badge>{variant.rarity}</Badge>}
                {variant.set_code && <Badge tone="info">{variant.set_code}</Badge>}
              </p>
            </Pictured>
          </li>
        ))}
      </BoxList>
    </div>
  )
}

/**
 * The box look is applied to the direct children through the `*:` classes, so each child should be
 * a single `li`.
 */
function BoxList({ title, children }: { title: string; children: ReactNode }) {
  return (
    <div>
      <h3 className="mb-2 font-semibold text-md">{title}</h3>
      <ul className="grid grid-cols-1 gap-2 text-sm *:rounded-sm *:bg-ground *:p-3">{children}</ul>
    </div>
  )
}

/**
 * The frame has a fixed size, so the text stays aligned when `image` is null. The image's `alt` is
 * empty because the text beside it already names the item.
 */
function Pictured({ image, children }: { image: string | null; children: ReactNode }) {
  return (
    <div className="flex gap-3">
      <div className="h-19.5 w-14 shrink-0 overflow-hidden rounded-[4px] bg-ink/9">
        <Picture src={image} alt="" className="size-full object-contain" />
      </div>
      <div className="grid flex-1 grid-cols-1 content-start gap-1">{children}</div>
    </div>
  )
}

type TileBoxProps = {
  tile: Tile
  variants: Variant[]
  isSaving: boolean
  isRemoving: boolean
  /**
   * Takes the code of a variant from the list, which the parent sends as `holvaneCardId`.
   */
  onMap: (cardCode: string) => void
  /**
   * Takes the id of the mapping itself, not the price row id or the variant code.
   */
  onRemove: (mappingId: string) => void
}

function TileBox({ tile, variants, isSaving, isRemoving, onMap, onRemove }: TileBoxProps) {
  // `mapping` is the saved link, while `suggestion` is only a proposal until Apply saves it. Its
  // confidence is a fraction: 0.87 is shown as 87%.
  const { mapping, suggestion, rarity_section: section, yuyutei_variant_index: index } = tile
  // Ignores case, so a link to `op14-084_sr` finds the variant `OP14-084_SR`. A null link gives
  // `undefined` on the right-hand side, which equals no code, so nothing is found.
  const variantOf = (link: { holvane_card_id: string } | null) =>
    variants.find(({ code }) => code.toUpperCase() === link?.holvane_card_id.toUpperCase())
  // Also `undefined` when the saved link names a variant that isn't in the list. The select then
  // shows the unmapped option, but the remove button depends on `mapping`, so such a link can
  // still be removed.
  const mapped = variantOf(mapping)
  // A suggestion for a variant outside the list is not offered, because the select would have no
  // option for it.
  const suggested = variantOf(suggestion)

  // The select's value is the variant's own code rather than the id in the link, so it matches an
  // option even when their case differs. Picking the unmapped option saves nothing, since an empty
  // value stops before `onMap`; a mapping is cleared only with the remove button. The tile's index
  // appears from 2 upwards, and a null price shows a dash while a price of 0 would show as ¥0.
  return (
    <li className="grid grid-cols-1 gap-2">
      <Pictured image={tile.yuyutei_image_url}>
        <p className="flex items-center gap-1">
          <Badge tone="info" className="font-mono">
            {section}
          </Badge>
          {index > 1 && <Badge>#{index}</Badge>}
          <span className="price ms-auto text-md">
            {tile.price_jpy === null ? '—' : `¥${tile.price_jpy.toLocaleString()}`}
          </span>
        </p>
        {tile.card_name_jp && (
          <p lang="ja" className="text-ink-soft">
            {tile.card_name_jp}
          </p>
        )}
      </Pictured>
      <div className="flex items-center gap-1">
        <SmallSelect
          aria-label={`Variant of ${section} #${index}`}
          className="min-w-0 flex-1"
          value={mapped?.code ?? ''}
          disabled={isSaving}
          onChange={({ target }) => target.value && onMap(target.value)}
        >
          <option value="">— Unmapped (falls back to base) —</option>
          {variants.map(({ code, name }) => (
            <option key={code} value={code}>
              {code} — {name}
            </option>
          ))}
        </SmallSelect>
        {mapping && (
          <IconButton label="Remove mapping" disabled={isRemoving} onClick={() => onRemove(mapping.id)}>
            <XIcon />
          </IconButton>
        )}
      </div>
      {suggestion && suggested && (
        <div className="flex items-center justify-between gap-2 text-ink-soft">
          <p>
            Suggested: <Code>{suggested.code}</Code> ({Math.round(suggestion.confidence * 100)}%)
          </p>
          <Button size="sm" variant="ghost" disabled={isSaving} onClick={() => onMap(suggested.code)}>
            Apply
          </Button>
        </div>
      )}
      {mapped && (
        <p className="text-good">
          → <Code>{mapped.code}</Code> {mapped.name}
        </p>
      )}
    </li>
  )
}
