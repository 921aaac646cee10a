declare global {
  interface Window {
    /** Ends what the script below does, and answers the form that waits. */
    __holvaneEndEarlySubmit?: () => HTMLFormElement | undefined
  }
}

/**
 * Runs with the first paint. Until hydration, Enter in a form would reload the page without what was typed, so the
 * submit waits for the app. One that makes React hydrate the page on the spot is React's own: the timer leaves it out.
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

/** For the first effect of the hydrated root. */
export function submitEarlyForm() {
  const form = window.__holvaneEndEarlySubmit?.()
  if (!form) return
  setTimeout(() => {
    // The form's part of the page may not be hydrated yet: React does that for this event, and not for a submit.
    form.dispatchEvent(new Event('input', { bubbles: true }))
    setTimeout(() => form.requestSubmit())
  })
}
