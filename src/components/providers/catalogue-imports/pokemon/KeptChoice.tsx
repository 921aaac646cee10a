/** A choice outlives its list, as when the language changes. Without its option the select would hide it. */
export function KeptChoice({ value, among }: { value: string; among: string[] }) {
  return value && !among.includes(value) ? <option value={value}>{value}</option> : null
}
