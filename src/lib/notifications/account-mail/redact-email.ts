/** An address as logs may show it. */
export function redactEmail(address: string | null | undefined): string {
  const [local, domain] = address?.split('@') ?? []
  return local && domain ? `${[...local][0]}***@${domain}` : '***'
}

/** What another service says about a mail may quote its recipient and its link. */
export function redactText(text: string): string {
  return text.replaceAll(/https?:\/\/\S+/g, '***').replaceAll(/[^\s"'<>(),;:]+@[^\s"'<>(),;:]+/g, redactEmail)
}
