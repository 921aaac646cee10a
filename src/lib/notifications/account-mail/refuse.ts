/** Returns an error response in the format that all mail endpoints share. */
export const refuse = (status: number, error: string) => Response.json({ error }, { status })

export const refuseUnconfigured = () => refuse(500, 'Server configuration error')
