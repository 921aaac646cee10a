import { createContext, type Dispatch, type ReactNode, type SetStateAction, use, useState } from 'react'

const ShownDialog = createContext<Dispatch<SetStateAction<ReactNode>>>(() => {})

/**
 * Holds the open dialog of what stands in it. Inside its row, a dialog would go with it, and what somebody is typing too:
 * others decide at the same time.
 */
export function DialogPlace({ children }: { children: ReactNode }) {
  const [dialog, setDialog] = useState<ReactNode>(null)
  return (
    <ShownDialog value={setDialog}>
      {children}
      {dialog}
    </ShownDialog>
  )
}

/** Opens a dialog in the place around. Its `close` leaves a later one open: an answer may come late. */
export function useOpenDialog() {
  const setDialog = use(ShownDialog)
  return (draw: (close: () => void) => ReactNode) => {
    const dialog = draw(() => setDialog((shown) => (shown === dialog ? null : shown)))
    setDialog(dialog)
  }
}
