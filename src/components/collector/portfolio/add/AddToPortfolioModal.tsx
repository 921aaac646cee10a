/*
 * Lets the user add one One Piece print to the portfolio. The dialog shows the print, collects the
 * holding's details in local state, and on submit sends them along with the print's identity. It
 * closes through `onDone`, which is handed to the mutation.
 */
import { useState } from 'react'
import type { z } from 'zod'
import { Badge } from '@/components/ui/badge'
import { FormDialog } from '@/components/ui/form-dialog'
import { formatJpy } from '@/lib/catalogue/cards/external-price'
import { NEW_HOLDING, readHoldingForm } from '@/lib/collector/portfolio/holding-form'
import type { AddHoldingInput } from '@/lib/collector/portfolio/holding-schema'
import { useAddHolding } from '@/lib/collector/portfolio/portfolio-queries'
import { addHolding } from '@/lib/portfolio.functions'
import { CardSummary, Thumbnail } from '../CardSummary'
import { HoldingFields } from '../HoldingFields'

/**
 * The code, the rarity section and the variant index identify the print and are saved. The
 * optional fields are only displayed.
 */
export type OnePiecePrint = {
  cardCode: string
  raritySection: string
  variantIndex: number
  cardName?: string
  imageUrl?: string | null
  /**
   * A price of 0 still gets a badge; null or undefined gets none.
   */
  currentJpy?: number | null
}

export function AddToPortfolioModal({ print, onClose }: { print: OnePiecePrint; onClose: () => void }) {
  const { cardCode, raritySection, variantIndex } = print
  // The form holds the fields as the user typed them. `readHoldingForm` converts them only on
  // submit.
  const [form, setForm] = useState(NEW_HOLDING)
  const adding = useAddHolding({
    list: 'portfolio-summary',
    // `z.input` is the data's type before the schema has parsed it, which is what a caller has to
    // send.
    add: (data: z.input<typeof AddHoldingInput>) => addHolding({ data }),
    success: () => 'Added to Portfolio',
    failure: 'Failed to add to Portfolio',
    onDone: onClose,
  })
  return (
    <FormDialog
      title="Add to Portfolio"
      submitLabel="Add to Portfolio"
      savingLabel="Adding..."
      description="Track this card variant in your portfolio. Cost basis is optional."
      onSubmit={() => adding.mutate({ cardCode, raritySection, variantIndex, ...readHoldingForm(form) })}
      isSaving={adding.isPending}
      onClose={onClose}
    >
      <CardSummary
        picture={<Thumbnail src={print.imageUrl} />}
        name={print.cardName || cardCode}
        code={cardCode}
      >
        <Badge tone="gold" className="font-mono">
          {raritySection}
        </Badge>
        <Badge>#{variantIndex}</Badge>
        {print.currentJpy != null && <Badge>{formatJpy(print.currentJpy)}</Badge>}
      </CardSummary>
      <HoldingFields
        purpose="add"
        form={form}
        onChange={(change) => setForm({ ...form, ...change })}
        notesPlaceholder="Where you got it, sleeve, etc."
      />
    </FormDialog>
  )
}
