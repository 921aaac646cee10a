const INTERVAL = 60_000

const sent = new Set<string>()

/** Sends nothing when the address got a mail of this kind less than a minute ago: the link in that one still works. */
export async function limitMails(kind: string, email: string, send: () => Promise<void>) {
  const mail = `${kind} ${email}`
  if (sent.has(mail)) return
  sent.add(mail)
  const timer = setTimeout(() => sent.delete(mail), INTERVAL).unref()
  try {
    await send()
  } catch (error) {
    clearTimeout(timer)
    sent.delete(mail)
    throw error
  }
}
