import { createContext, type Dispatch, type ReactNode, type SetStateAction, use, useState } from 'react'

const ShownDialog = createContext<Dispatch<SetStateAction<ReactNode>>>(() => {})

/**
 * Renders the dialog that is opened by its children. Inside a row, the dialog and its input would disappear
 * with the row, as soon as another member of staff decides on it.
 */
export function DialogHost({ children }: { children: ReactNode }) {
  const [dialog, setDialog] = useState<ReactNode>(null)
  return (
    <ShownDialog value={setDialog}>
      {children}
      {dialog}
    </ShownDialog>
  )
}

/**
 * Returns a function that opens a dialog in the surrounding `DialogHost`. The dialog's `close` leaves a
 * later dialog open, since a response may arrive late.
 */
export function useOpenDialog() {
  const setDialog = use(ShownDialog)
  return (draw: (close: () => void) => ReactNode) => {
    const dialog = draw(() => setDialog((shown) => (shown === dialog ? null : shown)))
    setDialog(dialog)
  }
}
