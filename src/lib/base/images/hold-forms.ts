/**
 * Opening a photo takes a moment, and a form that is sent meanwhile would go without it. So no form is sent until the
 * answer is called. It then sends the one that was to be, unless a photo is missing: its user has been told why.
 */
export function holdForms() {
  let held: SubmitEvent | undefined
  const hold = (event: SubmitEvent) => {
    event.preventDefault()
    // Of two photos that are opening, the second waits for what the first lets go.
    event.stopImmediatePropagation()
    held = event
  }
  document.addEventListener('submit', hold, true)
  return (isComplete: boolean) => {
    document.removeEventListener('submit', hold, true)
    const { target, submitter } = held ?? {}
    // The photo may have begun to go up by itself, and the button waits for that.
    if (isComplete && target instanceof HTMLFormElement && !submitter?.matches(':disabled'))
      target.requestSubmit(submitter)
  }
}
