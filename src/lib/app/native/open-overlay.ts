/** Selects open dialogs, menus and popovers of the UI kit, which Escape closes. */
const OPEN_OVERLAY = ['dialog', 'alertdialog', 'menu', 'listbox']
  .map((role) => `[role="${role}"][data-state="open"]`)
  .join()

export function hasOpenOverlay(): boolean {
  return document.querySelector(OPEN_OVERLAY) !== null
}
