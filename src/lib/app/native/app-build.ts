/** Name and version of the phone app, as the about page shows them. */
export const APP_BUILD = { name: 'Holvane Android Beta', version: '0.9.1', channel: 'production' }
