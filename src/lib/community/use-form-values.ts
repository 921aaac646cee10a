import { type ChangeEvent, useState } from 'react'

type KeysOf<Values, Kind> = { [Key in keyof Values]: Values[Key] extends Kind ? Key : never }[keyof Values]

/** The values of a form, and the props that connect its controls to them. */
export function useFormValues<Values extends object>(initial: Values) {
  const [values, setValues] = useState(initial)
  const [chosenByHand, setChosenByHand] = useState<ReadonlySet<keyof Values>>(new Set())
  const change = (changes: Partial<Values>) => setValues((current) => ({ ...current, ...changes }))
  const set = (key: keyof Values, value: unknown) => setValues((current) => ({ ...current, [key]: value }))

  return {
    values,
    change,
    /** The fields that were chosen by hand, which a title's suggestion must not change. */
    chosenByHand,
    text: (key: KeysOf<Values, string>) => ({
      value: values[key] as string,
      onChange: (event: { target: { value: string } }) => set(key, event.target.value),
    }),
    choice: (key: KeysOf<Values, string>) => ({
      value: values[key] as string,
      onChange: (value: string) => {
        set(key, value)
        setChosenByHand(new Set(chosenByHand).add(key))
      },
    }),
    flag: (key: KeysOf<Values, boolean>) => ({
      checked: values[key] as boolean,
      onChange: (event: ChangeEvent<HTMLInputElement>) => set(key, event.target.checked),
    }),
  }
}

export type FormValues<Values extends object> = ReturnType<typeof useFormValues<Values>>
