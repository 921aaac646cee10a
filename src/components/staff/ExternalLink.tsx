const WEB_ADDRESS = /^https?:\/\/\S+$/i

/** A URL that an applicant typed. Anything but a web URL, such as "javascript:", is shown as plain text. */
export function ExternalLink({ address, prefix = '' }: { address: string; prefix?: string }) {
  const href = address.trim()
  if (!WEB_ADDRESS.test(href)) return <span>{prefix + address}</span>
  return (
    <a href={href} target="_blank" rel="noopener noreferrer" className="link w-fit">
      {prefix + address}
    </a>
  )
}
