declare global {
  interface Window {
    /** Stops `KEEP_EARLY_SUBMIT`, and returns the form whose submit is waiting. */
    __holvaneEndEarlySubmit?: () => HTMLFormElement | undefined
  }
}

/**
 * Script that runs with the first paint. Before hydration, submitting a form would reload the page and lose
 * the input, so the submit waits for the app. If the event makes React hydrate the page immediately, React
 * handles the submit, and the timer, which runs later, does nothing.
 */
export const KEEP_EARLY_SUBMIT = `(function () {
  var isOver = false, form;
  addEventListener('submit', function (event) {
    if (isOver) return;
    event.preventDefault();
    setTimeout(function () { if (!isOver) form = event.target; });
  }, true);
  window.__holvaneEndEarlySubmit = function () {
    var waiting = isOver ? undefined : form;
    isOver = true;
    return waiting;
  };
})();`

/** Submits the waiting form. Called in the first effect of the hydrated root. */
export function submitEarlyForm() {
  const form = window.__holvaneEndEarlySubmit?.()
  if (!form) return
  setTimeout(() => {
    // React may not have hydrated this form yet. An `input` event triggers its hydration, a submit doesn't.
    form.dispatchEvent(new Event('input', { bubbles: true }))
    setTimeout(() => form.requestSubmit())
  })
}
