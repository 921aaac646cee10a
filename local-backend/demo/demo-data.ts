import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Database } from '../database/database.ts'
import type { Settings } from '../settings.ts'
import { chooseDemoPassword, seedDemoAccounts } from './accounts.ts'
import { addCataloguePictures } from './catalogue-pictures.ts'
import { addDemoChatPhoto } from './chat-photo.ts'
import { addDemoCommunityPhotos } from './community-photos.ts'
import { addDemoDecks } from './decks.ts'
import { addDemoDocuments } from './documents.ts'
import { addDemoInsights } from './insights.ts'
import { addDemoPhotos } from './photos.ts'
import { addDemoShowcase } from './showcase.ts'

const folder = fileURLToPath(new URL('../../supabase/seed/', import.meta.url))

/**
 * Returns a function that fills a new database: first with the demo accounts, then with the seed files in the
 * order of their names, and last with what needs code, such as pictures.
 */
export function fillWithDemoData(settings: Settings) {
  return async (database: Database) => {
    await seedDemoAccounts(database, chooseDemoPassword(settings.dataDir))
    for (const name of readdirSync(folder).sort()) {
      await database.exec(readFileSync(folder + name, 'utf8')).catch((error: Error) => {
        throw new Error(`supabase/seed/${name}: ${error.message}`, { cause: error })
      })
    }
    await addDemoDecks({ database, settings })
    await addCataloguePictures({ database, settings })
    await addDemoInsights(database)
    await addDemoPhotos({ database, settings })
    await addDemoCommunityPhotos({ database, settings })
    await addDemoDocuments({ database, settings })
    await addDemoShowcase(database)
    await addDemoChatPhoto(database)
  }
}
