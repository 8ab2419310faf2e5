import { bridgeMessages } from '@shared/desktopFacts'
import type { EncryptedRequest, ExposedObjects, IpRange } from '@shared/exposed'
import { framePort } from '@shared/screenFrames'
import { getChildWindowFrameName, WindowKey } from '@shared/window-keys'
import { serveBridgeChannels } from './bridgeChannels'
import { facts } from './desktopFacts'
import { createDragHelper, createMixWindow } from './mixWindow'
import { createPageLogger } from './pageLogger'
import { createPathHelper } from './pathHelper'
import { relayPort } from './relayPort'
import { createScreenSharing } from './screen-frames/createScreenSharing'

// Runs only where the shell has put up its own bridge: in the windows of the app itself.
const shell = window.__shell!
const { globalVars, pathSeparator, loadPaths } = facts

const logger = createPageLogger(shell)
relayPort(shell, window, logger)

const exposed: ExposedObjects = {
  GLOBAL_VARS: globalVars,
  loadPathHelper: { getPath: (key) => (Object.hasOwn(loadPaths, key) ? loadPaths[key] : undefined) },
  osHelper: { getIpRange: () => shell.sync(bridgeMessages.ipRanges) as IpRange[] },
  pathHelper: createPathHelper(shell, pathSeparator),
  proxyHelper: {
    setProxy: async (rules) => void (await shell.invoke(bridgeMessages.setProxy, rules)),
    setToken: async (cookies) => void (await shell.invoke(bridgeMessages.setToken, cookies)),
  },
  dragHelper: createDragHelper(shell),
  mixWindow: createMixWindow(shell, globalVars.platform),
  nativeHelper: {
    // Both need the app's native program for Windows.
    simulateMouseClickEvent: () => {},
    leftMouseIsPressed: () => false,
    encryptRequestParams: (text) => shell.sync(bridgeMessages.encrypt, text) as EncryptedRequest,
    decryptResponseData: (aesKey, data) => shell.sync(bridgeMessages.decrypt, aesKey, data) as string,
  },
  ipc_helper: { connect: (record) => shell.send('connect', record) },
  _sendMessage_: serveBridgeChannels({
    logger: {
      info: (...args) => logger.info(...args),
      warn: (...args) => logger.warn(...args),
      debug: (...args) => logger.debug(...args),
      error: (...args) => logger.error(...args),
      errorWithNoCaptureException: (...args) => logger.errorWithNoCaptureException(...args),
      setCaptureException: (capture) => logger.setCaptureException(capture),
      // Housekeeping is the desktop process's.
      checkArchivelog: () => {},
    },
    requestEncrypt: {
      encryptRequestParams: (text) => shell.invoke(bridgeMessages.encrypt, text),
      decryptResponseData: (aesKey, data) => shell.invoke(bridgeMessages.decrypt, aesKey, data),
    },
  }),
}
Object.assign(window, exposed)
if (window.name === getChildWindowFrameName(WindowKey.main)) {
  window.screenSharing = createScreenSharing(() => shell.port(framePort), logger)
}

// What nobody caught would otherwise be seen by nobody.
window.addEventListener('error', ({ error, message, filename, lineno, colno }) =>
  // An error in a worker has no stack here, but its place.
  logger.error('uncaught', error ?? `${message} (${filename}:${lineno}:${colno})`),
)
window.addEventListener('unhandledrejection', ({ reason }) => logger.error('uncaught', reason))

if (globalVars.runmode === 'dev') {
  // The shell keeps browser keys from doing anything; this one is wanted while developing.
  window.addEventListener('keydown', (event) => {
    if ((event.ctrlKey || event.metaKey) && event.code === 'KeyR') location.reload()
  })
}
