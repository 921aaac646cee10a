// Functions for the Yuyu-tei bench, which loads this file through Vite to resolve the app's imports.
export { ONE_PIECE_SHOP } from '@/lib/providers/yuyutei/games'
export { parseYuyuteiHtml } from '@/lib/providers/yuyutei/page-parser'
export { listSets } from '@/lib/providers/yuyutei/registry.server'
export { runSyncForSet } from '@/lib/providers/yuyutei/set-sync.server'
