// Regenerates the Japanese species names: `node scripts/generate-pokemon-names.ts`, then `npm run format`.
import { writeFileSync } from 'node:fs'
import pokemon from 'pokemon'
import { toRomaji } from 'wanakana'

const english = pokemon.all('en')
/**
 * Both lists follow the Pokédex order, so one index finds the same species in each.
 */
const species = pokemon.all('ja').map((katakana, place) => {
  // NFKC turns full-width Latin letters into plain ones before the conversion. ピカチュウ becomes
  // `pikachuu`, then `Pikachuu`. The katakana itself is stored unchanged.
  const latin = toRomaji(katakana.normalize('NFKC'))
  return [katakana, latin.charAt(0).toUpperCase() + latin.slice(1), english[place]]
})

writeFileSync(
  'src/data/pokemon-jp-name-map.ts',
  `// Written by scripts/generate-pokemon-names.ts.

const SPECIES: [katakana: string, romanized: string, english: string][] = ${JSON.stringify(species)}

/** The English name of each species under its Japanese one, in katakana and in Latin letters. */
export const JP_TO_EN_POKEMON: ReadonlyMap<string, string> = new Map(
  SPECIES.flatMap(([katakana, romanized, english]) => [[katakana, english], [romanized, english]]),
)
`,
)
