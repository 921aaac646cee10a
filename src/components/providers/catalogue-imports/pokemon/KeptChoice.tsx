/**
 * An extra option for a choice that its list no longer contains, for example after a change of language.
 * Without it, the select would not show the choice.
 */
export function KeptChoice({ value, among }: { value: string; among: string[] }) {
  return value && !among.includes(value) ? <option value={value}>{value}</option> : null
}
