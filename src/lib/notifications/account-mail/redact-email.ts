/** Masks an email address for logs. */
export function redactEmail(address: string | null | undefined): string {
  const [local, domain] = address?.split('@') ?? []
  return local && domain ? `${[...local][0]}***@${domain}` : '***'
}

/** Masks links and email addresses in another service's message about a mail, which may quote both. */
export function redactText(text: string): string {
  return text.replaceAll(/https?:\/\/\S+/g, '***').replaceAll(/[^\s"'<>(),;:]+@[^\s"'<>(),;:]+/g, redactEmail)
}
