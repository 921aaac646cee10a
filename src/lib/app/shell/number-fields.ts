/** Characters that no number contains. Where people write 1.5 as "1,5", browsers read the comma, too. */
const TEXT = (1.5).toLocaleString() === '1,5' ? /[^\p{Nd}.,e-]/giu : /[^\p{Nd}.e-]/giu

/**
 * Keeps text out of number fields. Safari and Firefox let "1,500" and "95%" in, and then report the field as
 * empty. Chromium refuses text by itself, and its undo would suffer.
 */
export function keepTextOutOfNumberFields() {
  if ('userAgentData' in navigator) return
  document.addEventListener('beforeinput', (event) => {
    const { target, data, cancelable } = event
    if (!(target instanceof HTMLInputElement) || target.type !== 'number' || !data || !cancelable) return
    const number = data.replace(TEXT, '')
    if (number === data) return
    event.preventDefault()
    // Text that was dragged here comes from another field, which still has focus.
    target.focus()
    if (number) document.execCommand('insertText', false, number)
  })
}
