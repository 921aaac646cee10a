import { randomBytes } from 'node:crypto'
import { startTestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { formatTime, measureMedian } from './measure.ts'

const HISTORY_COLUMNS =
  'id, created_at, scan_type, month_key, listed_metadata, review_status, reviewed_at, reviewed_by'

/** Returns a data URL with random bytes, which can't be compressed any more than those of a real photo. */
const makePhoto = (bytes: number) => `data:image/jpeg;base64,${randomBytes(bytes).toString('base64')}`

/** Measures how fast the scan history loads: the full photos in staff scans must not slow it down. */
export async function benchPregrade(): Promise<string[]> {
  const backend = await startTestBackend()

  async function timeHistory(scanType: string, metadata: object) {
    const { id } = await backend.createUser()
    await backend.database.query(
      'insert into public.pregrade_scans (user_id, scan_type, metadata) select $1, $2, $3 from generate_series(1, 50)',
      [id, scanType, metadata],
    )
    const client = backend.clientFor(id)
    const read = () =>
      client
        .from('pregrade_scans')
        .select(HISTORY_COLUMNS)
        .eq('user_id', id)
        .is('deleted_at', null)
        .order('created_at', { ascending: false })
        .limit(50)
        .throwOnError()
    await measureMedian(read, 10)
    return formatTime(await measureMedian(read))
  }

  const thumbnail = makePhoto(12_000)
  const calibration = { frontFullDataUrl: makePhoto(750_000), backFullDataUrl: makePhoto(750_000) }
  const free = await timeHistory('free', { thumbnail })
  const staff = await timeHistory('admin', { thumbnail, calibration })
  await backend.stop()
  return [`a history of 50 free scans: ${free}; of 50 staff scans with 2 MB of photos each: ${staff}`]
}
