/** The one shape in which the mail endpoints say no. */
export const refuse = (status: number, error: string) => Response.json({ error }, { status })

export const refuseUnconfigured = () => refuse(500, 'Server configuration error')
