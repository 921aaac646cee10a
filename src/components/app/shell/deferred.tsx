import { type ComponentType, lazy, type ReactNode, Suspense, useEffect, useState } from 'react'

type PartProps = { onTouch: () => void }

/** A part that every page can do without, drawn when its module has come. After a failure the next touch tries again. */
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
