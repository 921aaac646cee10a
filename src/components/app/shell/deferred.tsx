import { type ComponentType, useEffect, useState } from 'react'

/**
 * A part of the frame that every page can do without, drawn when its module has come. While that fails, each touch or
 * key tries again.
 */
export function deferred(load: () => Promise<ComponentType>): ComponentType {
  let loaded: ComponentType | undefined

  return () => {
    const [Part, setPart] = useState(() => loaded)
    useEffect(() => {
      if (Part) return
      const tryToLoad = () => {
        load().then(
          (part) => {
            loaded = part
            setPart(() => part)
          },
          () => {},
        )
      }
      tryToLoad()
      window.addEventListener('pointerdown', tryToLoad)
      window.addEventListener('keydown', tryToLoad)
      return () => {
        window.removeEventListener('pointerdown', tryToLoad)
        window.removeEventListener('keydown', tryToLoad)
      }
    }, [Part])
    return Part && <Part />
  }
}
