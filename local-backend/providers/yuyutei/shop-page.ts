export type ShopTile = {
  code: string
  section: string
  name: string
  yen: number | null
  image?: string
  /** By default, only tiles without a price are sold out. */
  isSoldOut?: boolean
}

/** Returns a list page like the shop's: tiles under rarity headers, then a ranking of other cards. */
export function drawShopPage(tiles: readonly ShopTile[]): string {
  const sections = [...new Set(tiles.map((tile) => tile.section))].map((section) => {
    const ofSection = tiles.filter((tile) => tile.section === section)
    return `<h3><span>${section}</span> Card List</h3>\n${ofSection.map(drawTile).join('\n')}`
  })
  const favourite = drawTile({ code: 'P-001', section: 'P', name: '人気のカード', yen: 500 })
  return `<!doctype html><main>${sections.join('\n')}</main><div class="ranking">${favourite}</div>`
}

function drawTile({ code, section, name, yen, image, isSoldOut = yen === null }: ShopTile): string {
  const source = image ? `src="${image}"` : ''
  const price = yen === null ? '' : `<strong>${yen.toLocaleString('en')} 円</strong> `
  const offer = `${price}<label>\n在庫 :\n${isSoldOut ? '×' : '◯'}\n</label>`
  const link = `/sell/card/${code}/${encodeURIComponent(section)}`
  return `<div><a href="${link}"><img ${source} alt="${code} ${section} ${name}"></a>${offer}</div>`
}
