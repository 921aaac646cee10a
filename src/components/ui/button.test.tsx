import type { MouseEvent } from 'react'
import { expect, test, vi } from 'vitest'
import { Button } from './button'

test('a busy button neither runs its action again nor submits its form', () => {
  const onClick = vi.fn()
  const preventDefault = vi.fn()
  const click = { preventDefault } as unknown as MouseEvent
  Button({ busy: true, type: 'submit', onClick }).props.onClick(click)
  expect(onClick).not.toHaveBeenCalled()
  expect(preventDefault).toHaveBeenCalled()
})
