declare global {
  interface Window {
    /** Asks the boot loader to hide; absent on the server and before its script has run. */
    __holvaneHideBoot?: () => void
  }
}

export const EARLY_BG_CSS = `
html, body, #root { background: #16181f; color: #f7f6f3; color-scheme: dark; min-height: 100% }
#holvane-boot-loader { position: fixed; inset: 0; z-index: 99999; display: flex; align-items: center; justify-content: center; background: #16181f; transition: opacity .35s ease }
#holvane-boot-loader.holvane-boot-hide { opacity: 0; pointer-events: none }
#holvane-boot-loader img { width: 96px; height: 96px; border-radius: 20px; box-shadow: 0 0 48px rgb(212 175 55 / .35); animation: holvaneBootPulse 1.6s ease-in-out infinite }
@keyframes holvaneBootPulse { 0%, 100% { transform: scale(1); opacity: .85 } 50% { transform: scale(1.06); opacity: 1 } }
@media (prefers-reduced-motion: reduce) { #holvane-boot-loader img { animation: none } }
`

/**
 * Script that shows the boot overlay as soon as the browser reaches the body, without waiting for the app's
 * modules. The overlay stays for at least 1500 ms, so that it doesn't flicker, and for at most 2500 ms, even
 * if the app fails to start.
 *
 * It is added next to the body, not inside: a slow phone may still be hydrating the page when the overlay is
 * removed, and React would then lose its place and render everything again.
 */
export const BOOT_LOADER_CLEANUP = `(function () {
  var id = 'holvane-boot-loader', start = Date.now(), hidden = false;
  try {
    if (!document.getElementById(id)) {
      var overlay = document.createElement('div'), logo = document.createElement('img');
      overlay.id = id;
      overlay.setAttribute('aria-hidden', 'true');
      logo.src = '/icon-512.png';
      logo.alt = '';
      overlay.appendChild(logo);
      document.documentElement.appendChild(overlay);
    }
  } catch (error) {}
  function hide() {
    if (hidden) return;
    hidden = true;
    var overlay = document.getElementById(id);
    if (!overlay) return;
    overlay.classList.add('holvane-boot-hide');
    setTimeout(function () { overlay.remove(); }, 400);
  }
  window.__holvaneHideBoot = function () {
    setTimeout(hide, Math.max(0, 1500 - (Date.now() - start)));
  };
  setTimeout(hide, 2500);
})();`
