/**
 * Script that requests files again whose preload failed. Otherwise, Safari repeats the failure for every later
 * request in the tab, even after a reload, so that a page that lost its signal once never starts again.
 *
 * The page's own preloads may fail before any script can run. Its main script fails after them.
 */
export const FORGET_FAILED_PRELOADS = `addEventListener('error', function (event) {
  var failed = event.target.type === 'module' ? document.querySelectorAll('link[rel=modulepreload]') : [event.target];
  failed.forEach(function (link) {
    if (link.rel === 'modulepreload') fetch(link.href).catch(function () {});
  });
}, true);`
