type Priced = { final_price: number }

export type SaleStatistics = NonNullable<ReturnType<typeof summarizeSales>>

export const averagePrice = (sales: readonly Priced[]) =>
  sales.reduce((sum, sale) => sum + sale.final_price, 0) / sales.length

/**
 * Returns `null` if there are no sales. If their number is even, the median is the mean of the two middle
 * prices.
 */
export function summarizeSales(sales: readonly Priced[]) {
  if (sales.length === 0) return null
  const prices = sales.map((sale) => sale.final_price).sort((a, b) => a - b)
  const middle = (prices.length - 1) / 2
  return {
    count: prices.length,
    average: averagePrice(sales),
    median: (prices[Math.floor(middle)]! + prices[Math.ceil(middle)]!) / 2,
    lowest: prices[0]!,
    highest: prices.at(-1)!,
  }
}
