declare global {
  interface Window {
    /** Stops the script below, and returns the form whose submit is waiting. */
    __holvaneEndEarlySubmit?: () => HTMLFormElement | undefined
  }
}

/**
 * Script that runs with the first paint. Until hydration, Enter in a form would reload the page and lose the
 * input, so the submit waits for the app. If the submit makes React hydrate the page at once, React handles
 * it: the timer leaves that one out.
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
    // The form's part of the page may not be hydrated yet: an `input` event makes React do that, a submit
    // doesn't.
    form.dispatchEvent(new Event('input', { bubbles: true }))
    setTimeout(() => form.requestSubmit())
  })
}
