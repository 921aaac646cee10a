import { type MouseEvent, useEffect, useRef } from 'react'
import type { Zone } from '@/lib/simulator/engine/board'
import type { Command } from '@/lib/simulator/playtest/commands/command'
import { useDispatch } from '../playtest-context'

const SECOND_TAP_MS = 250

export const openPicker = (uid: string, from: Zone): Command => ({ type: 'setView', picker: { uid, from } })

/**
 * Returns a click handler: one tap opens the picker, two send `onDoubleTap`. The picker opens with a delay,
 * or it would get the second tap.
 */
export function useCardTaps(uid: string, from: Zone, onDoubleTap: Command) {
  const dispatch = useDispatch()
  const waiting = useRef<number>(undefined)
  useEffect(() => () => clearTimeout(waiting.current), [])

  function send(command: Command) {
    clearTimeout(waiting.current)
    waiting.current = undefined
    dispatch(command)
  }

  return (event: MouseEvent) => {
    const isFromKeyboard = event.detail === 0
    if (isFromKeyboard) send(openPicker(uid, from))
    else if (waiting.current) send(onDoubleTap)
    else waiting.current = window.setTimeout(() => send(openPicker(uid, from)), SECOND_TAP_MS)
  }
}
