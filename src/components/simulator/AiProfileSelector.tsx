/*
 * Offers the AI profiles, in the sequence of ORDER, as a compact drop-down or as a labelled field
 * with a hint. Both forms are controlled: a choice only reaches onChange, and the caller has to
 * pass the new value back.
 */
import { Field } from '@/components/ui/field'
import { Select } from '@/components/ui/select'
import { AI_PROFILES, type AiProfileId, ORDER, resolveAiProfileMeta } from '@/lib/dozad-ai/profile-table'
import { CompactSelect } from './CompactSelect'

type AiProfileSelectorProps = {
  value: AiProfileId
  onChange: (id: AiProfileId) => void
  disabled?: boolean
  label?: string
  variant?: 'default' | 'compact'
  className?: string
}

export function AiProfileSelector({
  value,
  onChange,
  disabled,
  label = 'AI Opponent',
  variant = 'default',
  className,
}: AiProfileSelectorProps) {
  // Both forms select profile.id and not the raw value, so the chosen option always matches the
  // label or description shown with it.
  const { profile } = resolveAiProfileMeta(value)
  if (variant === 'compact') {
    return (
      <CompactSelect
        label={label}
        title={`${label}: ${profile.label}`}
        options={ORDER.map((id) => [id, `AI: ${AI_PROFILES[id].label}`])}
        value={profile.id}
        onChange={onChange}
        disabled={disabled}
        className={className}
      />
    )
  }
  // The DOM reports a plain string; the cast holds because every option's value comes from ORDER.
  return (
    <Field label={label} hint={profile.description} className={className}>
      <Select
        value={profile.id}
        disabled={disabled}
        onChange={(event) => onChange(event.target.value as AiProfileId)}
      >
        {ORDER.map((id) => (
          <option key={id} value={id}>
            {AI_PROFILES[id].label} — {AI_PROFILES[id].description}
          </option>
        ))}
      </Select>
    </Field>
  )
}
