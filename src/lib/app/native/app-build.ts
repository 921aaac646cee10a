/** The phone app as the about page names it. */
export const APP_BUILD = { name: 'Holvane Android Beta', version: '0.9.1', channel: 'production' }
