/** Whether an insert failed because the row exists already, for example from another tab. */
export const isDuplicate = (error: unknown) => (error as { code?: string } | null)?.code === '23505'
