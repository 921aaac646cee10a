const INTERVAL = 60_000

/** The mails of the last minute by kind and recipient, each with the timer that removes it. */
const sent = new Map<string, NodeJS.Timeout>()

/** Calls `send`, unless the recipient got a mail of this kind in the last minute and hasn't used its link. */
export async function limitMails(kind: string, email: string, send: () => Promise<void>) {
  const mail = `${kind} ${email}`
  if (sent.has(mail)) return
  sent.set(mail, setTimeout(() => sent.delete(mail), INTERVAL).unref())
  try {
    await send()
  } catch (error) {
    forgetMail(kind, email)
    throw error
  }
}

/** Lifts the limit for a mail that was not sent, or whose link has been used. */
export function forgetMail(kind: string, email: string) {
  const mail = `${kind} ${email}`
  clearTimeout(sent.get(mail))
  sent.delete(mail)
}
