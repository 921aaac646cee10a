// What the bench measures, as one module: Vite has to load it, for the app's import paths.
export { ONE_PIECE_SHOP } from '@/lib/providers/yuyutei/games'
export { parseYuyuteiHtml } from '@/lib/providers/yuyutei/page-parser'
export { listSets } from '@/lib/providers/yuyutei/registry.server'
export { runSyncForSet } from '@/lib/providers/yuyutei/set-sync.server'
