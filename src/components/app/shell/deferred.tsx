import { type ComponentType, lazy, type ReactNode, Suspense, useEffect, useState } from 'react'

type PartProps = { onTouch: () => void }

/**
 * Returns a component for a non-essential part of the page, which appears once its module has loaded. If
 * loading fails, the next tap or key press retries it.
 */
export function deferred(load: () => Promise<() => ReactNode>): () => ReactNode {
  const create = () =>
    lazy<ComponentType<PartProps>>(async () => ({ default: await load().catch(() => Missing) }))
  return () => {
    const [Part, setPart] = useState(create)
    return (
      <Suspense>
        <Part onTouch={() => setPart(create())} />
      </Suspense>
    )
  }
}

function Missing({ onTouch }: PartProps) {
  useEffect(() => {
    window.addEventListener('pointerdown', onTouch)
    window.addEventListener('keydown', onTouch)
    return () => {
      window.removeEventListener('pointerdown', onTouch)
      window.removeEventListener('keydown', onTouch)
    }
  })
  return null
}
