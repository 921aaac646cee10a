import { type ComponentProps, useEffect, useRef, useState } from 'react'
import { Field } from '@/components/ui/field'
import {
  checkPassword,
  MIN_PASSWORD_LENGTH,
  PASSWORD_ADVICE,
  PASSWORD_MISMATCH,
} from '@/lib/accounts/auth/password-rules'
import { PasswordInput } from './PasswordInput'

/** The form fields "password" and "repeated", which are checked while the user types. */
export function NewPasswordFields({ label, repeatLabel }: { label: string; repeatLabel: string }) {
  const password = useRef<HTMLInputElement>(null)
  const repeated = useRef<HTMLInputElement>(null)
  const [typed, setTyped] = useState({ password: '', repeated: '' })
  const readTyped = () =>
    setTyped({ password: password.current?.value ?? '', repeated: repeated.current?.value ?? '' })
  useEffect(readTyped, [])

  const { blocking, hint = PASSWORD_ADVICE } = checkPassword(typed.password)
  const isMismatch = typed.repeated !== '' && typed.repeated !== typed.password
  return (
    <>
      <Field label={label} error={blocking} hint={blocking ? undefined : hint}>
        <NewPasswordInput ref={password} name="password" onChange={readTyped} />
      </Field>
      <Field label={repeatLabel} error={isMismatch ? PASSWORD_MISMATCH : undefined}>
        <NewPasswordInput ref={repeated} name="repeated" onChange={readTyped} />
      </Field>
    </>
  )
}

function NewPasswordInput(props: ComponentProps<typeof PasswordInput>) {
  return <PasswordInput required minLength={MIN_PASSWORD_LENGTH} autoComplete="new-password" {...props} />
}
