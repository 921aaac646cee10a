import { previewToken } from '../device-previews'
import { formatError, toJson } from '../format-error'
import { isUndecided, pushPlugin } from '../native-push/push-plugin'
import type { Workbench } from './workbench'

/** Walks through the phone's registration one call at a time. It shows the token and saves nothing. */
export async function runRegistrationFlow(bench: Workbench) {
  const { note, flowLog } = bench
  note({ flowLog: [], flowToken: undefined, flowError: undefined, hasListeners: false })
  flowLog('starting full registration flow')
  try {
    await attachListeners(bench)
    const state = await askForPermission(bench)
    if (state !== 'granted') {
      flowLog(`aborting: permission=${state}`)
      return note({ flowError: `permission=${state}` })
    }
    flowLog('calling register()')
    await pushPlugin().register()
    flowLog('register() resolved — waiting for registration event…')
  } catch (error) {
    flowLog(`flow threw: ${formatError(error)}`)
    note({ flowError: formatError(error) })
  }
}

async function attachListeners({ note, flowLog, keep }: Workbench) {
  flowLog('attaching registration listener')
  keep(
    await pushPlugin().onRegistration(({ token = '' }) => {
      const received = `FCM TOKEN received (len=${token.length}): `
      flowLog(received + token, received + previewToken(token))
      note({ flowToken: token })
    }),
  )
  flowLog('attaching registrationError listener')
  keep(
    await pushPlugin().onRegistrationError((error) => {
      flowLog(`FCM ERROR: ${toJson(error)}`)
      note({ flowError: toJson(error) })
    }),
  )
  note({ hasListeners: true })
  flowLog('listeners attached')
}

async function askForPermission({ flowLog }: Workbench) {
  flowLog('calling checkPermissions()')
  const current = await pushPlugin().checkPermissions()
  flowLog(`checkPermissions → ${toJson(current)}`)
  if (!isUndecided(current)) return current.receive
  flowLog('calling requestPermissions()')
  const answer = await pushPlugin().requestPermissions()
  flowLog(`requestPermissions → ${toJson(answer)}`)
  return answer.receive
}
