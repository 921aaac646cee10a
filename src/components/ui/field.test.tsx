import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { Field } from './field'
import { Input } from './input'

test('a field ties its label, error and hint to the control', () => {
  const html = renderToStaticMarkup(
    <Field id="qty" label="Quantity" error="Enter at least 1." hint="How many you sell">
      <Input aria-describedby="stock" />
    </Field>,
  )
  expect(html).toContain('<label id="qty-label" for="qty"')
  const [input] = html.match(/<input[^>]*>/) ?? []
  expect(input).toContain('id="qty"')
  expect(input).toContain('aria-describedby="stock qty-error qty-hint"')
  expect(input).toContain('aria-invalid="true"')
  expect(html).toMatch(/<p id="qty-error" role="alert"[^>]*>Enter at least 1\.</)
  expect(html).toMatch(/<p id="qty-hint"[^>]*>How many you sell</)
})
