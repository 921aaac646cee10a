import { createContext, type ReactNode, use, useState } from 'react'

const ShowDialog = createContext<(dialog: ReactNode) => void>(() => {})

/**
 * Holds the open dialog of what stands in it. Inside its row, a dialog would go with it, and what somebody is typing too:
 * others decide at the same time.
 */
export function DialogPlace({ children }: { children: ReactNode }) {
  const [dialog, setDialog] = useState<ReactNode>(null)
  return (
    <ShowDialog value={setDialog}>
      {children}
      {dialog}
    </ShowDialog>
  )
}

/** Shows a dialog in the place around, or none for null. */
export const useShowDialog = () => use(ShowDialog)
