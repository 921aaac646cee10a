import { useRouter } from '@tanstack/react-router'
import { useEffect } from 'react'
import { startNativeShell } from '@/lib/app/native/start-shell'

export function NativeShellBridge() {
  const router = useRouter()
  useEffect(() => startNativeShell(router), [router])
  return null
}
