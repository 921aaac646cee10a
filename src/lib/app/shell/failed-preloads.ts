/**
 * Script that refetches preloaded files that failed to load. Otherwise, Safari repeats the failure for every
 * later request in the tab, even after a reload: a page that lost its connection once would never start again,
 * and its pictures would stay away. Lazy pictures aren't preloaded. Other browsers don't need any of this.
 *
 * The page's own modules may fail before any script can run. Its main script fails after them.
 */
export const FORGET_FAILED_PRELOADS = `
navigator.vendor.startsWith('Apple') && addEventListener('error', function (event) {
  var target = event.target;
  var failed = target.type === 'module' ? document.querySelectorAll('link[rel=modulepreload]') : [target];
  failed.forEach(function (file) {
    var url = file.currentSrc || file.href;
    if (url && file.loading !== 'lazy') fetch(url, { mode: 'no-cors' }).catch(function () {});
  });
}, true);`
