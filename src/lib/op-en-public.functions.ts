import { createServerFn } from '@tanstack/react-start'
import { countCards } from '@/lib/catalogue/card-database/count-cards.server'
import { printedCardRequest, printedSetRequest } from '@/lib/catalogue/card-database/printing-requests'
import { fetchPrintedSets } from '@/lib/catalogue/card-database/printings.server'
import { buildOpEnPublicExpansion, fetchOpEnCardDetail } from '@/lib/catalogue/one-piece/op-en-cards.server'
import { compareOpEnSets } from '@/lib/catalogue/one-piece/op-en-printings'

export const listOpEnSets = createServerFn({ method: 'GET' }).handler(async () =>
  (await fetchPrintedSets('op_en')).sort(compareOpEnSets),
)

export const listOpEnCardsByExpansion = createServerFn({ method: 'POST' })
  .validator(printedSetRequest)
  .handler(async ({ data }) => {
    const { cards, total, expansion } = await buildOpEnPublicExpansion(data.expansionId, data.limit)
    return { cards, total, expansion }
  })

export const getOpEnCardDetail = createServerFn({ method: 'POST' })
  .validator(printedCardRequest)
  .handler(({ data }) => fetchOpEnCardDetail(data.scrydexId, data.variant))

/** Despite its name, `sets` is the number of cards. */
export const getOpEnHasPublicData = createServerFn({ method: 'GET' }).handler(async () => {
  const count = await countCards('op_en_scrydex_cards')
  return { hasData: count > 0, sets: count }
})
