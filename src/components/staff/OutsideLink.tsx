const WEB_ADDRESS = /^https?:\/\/\S+$/i

/** An address that an applicant typed. Whatever is no web address, "javascript:" for one, stays mere text. */
export function OutsideLink({ address, prefix = '' }: { address: string; prefix?: string }) {
  const href = address.trim()
  if (!WEB_ADDRESS.test(href)) return <span>{prefix + address}</span>
  return (
    <a href={href} target="_blank" rel="noopener noreferrer" className="link w-fit">
      {prefix + address}
    </a>
  )
}
