import { useEffect, useState } from 'react'
import { nativePlugin } from './bridge'

type InstalledVersion = {
  /** Such as "1.4.0 (140)". */
  installed: string | null
  isNative: boolean
}

const NOT_INSTALLED: InstalledVersion = { installed: null, isNative: false }

/** Returns the version of the phone app that shows this page. In a browser there is none. */
export function useInstalledVersion(): InstalledVersion {
  const [version, setVersion] = useState(NOT_INSTALLED)
  useEffect(() => {
    readInstalledVersion().then(setVersion, () => setVersion(NOT_INSTALLED))
  }, [])
  return version
}

async function readInstalledVersion(): Promise<InstalledVersion> {
  if (!window.NativeBridge?.isNativePlatform?.()) return NOT_INSTALLED
  const { version, build } = await nativePlugin('App').getInfo()
  return { installed: `${version} (${build})`, isNative: true }
}
