import type { StoreApi } from '@pages/stores'
import type { GlobalStoreState } from '@pages/stores/global'
import type { ChildWindowManager, windowMessageChannel } from '@pages/window-system'
import { uuid } from '@shared/registry'
import { WindowKey } from '@shared/window-keys'
import { type ImClient, type ImClientConfig, protocolVersion } from './ImClient'
import {
  type IceCandidates,
  type PhoneOffer,
  ScreenSharingChannelEvent,
  ScreenSharingMessageId,
} from './screenSharingMessages'

export interface ScreenSharingTools {
  client: Pick<ImClient, 'login' | 'logout' | 'onSingleCommandRecv' | 'sendIMSingleCommand'>
  /** The message centre of this run. */
  centre: Pick<ImClientConfig, 'host' | 'appid' | 'appSecret'>
  store: Pick<StoreApi<GlobalStoreState>, 'get'>
  windows: Pick<ChildWindowManager, 'get' | 'show' | 'close'>
  messages: Pick<typeof windowMessageChannel, 'handle' | 'on' | 'send'>
  /** Shows the teacher's screen, and with it the phone's, to the class. */
  broadcast: {
    isRunning(): Promise<boolean>
    /** Milliseconds since the epoch. */
    runningSince(): number | undefined
    /** Asks the teacher when something else must end for it. False: the teacher would rather not. */
    mayStart(): Promise<boolean>
    start(): Promise<unknown>
    /** The teacher is no longer asked whether it may start. */
    withdrawQuestion(): Promise<unknown>
    end(): Promise<unknown>
  }
  getComputerName(): Promise<string>
  logger: { info(...values: unknown[]): void; error(...values: unknown[]): void }
}

const tag = '[vxScreenSharing]'

/** Phones ask for it before they share. */
const clientVersion = { major: 1, minor: 7, build: 5, revision: 52847 }

/** So long the phone may take to answer a farewell. */
const farewellMs = 5000

/** The window of the last sharing needs a moment to close. */
const restartMs = 300

/** The teacher's phones find this computer at the message centre and show their screens on it. */
export function createScreenSharing(tools: ScreenSharingTools) {
  const { client, store, windows, messages, broadcast, logger } = tools
  let config: ImClientConfig | undefined
  let linkUp = false
  let handlersRegistered = false
  /** The sharing that runs; a new object for each. */
  let sharing: { isBroadcastDeclined?: boolean } | undefined
  /** What the phone says while its window still opens. The window has everything that it needs to hear once it answers. */
  let heldBack: (() => void)[] | undefined
  /** When the broadcast had begun that was started for a phone. */
  let ownBroadcastAt: number | undefined
  /** Pending while the teacher is asked whether the broadcast may start. */
  let question: Promise<boolean> | undefined
  let broadcastCheck = Promise.resolve()
  let endedAt = -Infinity
  let retryTimer: ReturnType<typeof setTimeout> | undefined
  let farewellTimer: ReturnType<typeof setTimeout> | undefined

  function sendCommand(id: ScreenSharingMessageId, body: object) {
    if (!config) return
    logger.info(tag, '_sendMsg', id)
    const message = { action: 'Mobile_Message', content: { id, deviceId: config.deviceUid, body } }
    // The phone gives up by itself when it hears nothing.
    client.sendIMSingleCommand(message, [config.uid]).catch((error) => logger.error(tag, '_sendMsg', id, error))
  }

  /** Also until a phone that was told goodbye has answered. */
  const needsBroadcast = () => sharing !== undefined || farewellTimer !== undefined

  async function startBroadcast() {
    const isRunning = await broadcast.isRunning()
    const asking = sharing
    if (isRunning || !asking || asking.isBroadcastDeclined) return
    question = broadcast.mayStart()
    asking.isBroadcastDeclined = !(await question.finally(() => (question = undefined)))
    if (asking.isBroadcastDeclined) return
    await broadcast.start()
    ownBroadcastAt = Date.now()
    // The phone may have given up meanwhile.
    if (!needsBroadcast()) await endBroadcast()
  }

  async function endBroadcast() {
    const startedAt = ownBroadcastAt
    ownBroadcastAt = undefined
    // The teacher may have ended it and begun another one.
    const isOwn = startedAt !== undefined && (broadcast.runningSince() ?? 0) <= startedAt
    if (isOwn) await broadcast.end()
  }

  const logFailure = (error: unknown) => logger.error(tag, 'broadcast', error)

  /** One check after the other, or two of them would start the broadcast twice. */
  function ensureBroadcast() {
    broadcastCheck = broadcastCheck.then(startBroadcast).catch(logFailure)
  }

  function startSharing(offer: PhoneOffer) {
    clearTimeout(retryTimer)
    if (sharing) endSharing()
    // A window that is still closing would take the new sharing with it.
    const isClosing = performance.now() - endedAt < restartMs || windows.get(WindowKey.vxScreenSharing)?.isRunning()
    if (isClosing) {
      retryTimer = setTimeout(() => startSharing(offer), restartMs)
      return
    }
    logger.info(tag, 'startScreenSharing')
    const started = (sharing = {})
    // While a farewell is unanswered, the broadcast of the last sharing goes on for this one.
    if (farewellTimer === undefined) ownBroadcastAt = undefined
    stopFarewell()
    windows.show(WindowKey.vxScreenSharing, { iceServer: offer })
    const receiver = windows.get(WindowKey.vxScreenSharing)
    // It shows itself when the picture is there. A minimised one would appear as soon as it gets a size.
    receiver?.hide()
    receiver?.once('close', () => {
      if (sharing === started) sayBye()
    })
    ensureBroadcast()
  }

  function endSharing() {
    logger.info(tag, 'endScreenSharing', ownBroadcastAt)
    endedAt = performance.now()
    clearTimeout(retryTimer)
    stopFarewell()
    sharing = undefined
    windows.close(WindowKey.vxScreenSharing)
    withdrawQuestion()
    endBroadcast().catch(logFailure)
  }

  function withdrawQuestion() {
    if (question) broadcast.withdrawQuestion().catch(logFailure)
  }

  function sayBye() {
    if (!sharing) return
    sharing = undefined
    withdrawQuestion()
    sendCommand(ScreenSharingMessageId.bye, {})
    // A phone that is gone doesn't answer.
    farewellTimer = setTimeout(endSharing, farewellMs)
  }

  function stopFarewell() {
    clearTimeout(farewellTimer)
    farewellTimer = undefined
  }

  function tellWindow(event: string, body: object) {
    const tell = () => messages.send(event, body)
    if (heldBack) heldBack.push(tell)
    else tell()
  }

  async function tellVersion() {
    const clientName = await tools.getComputerName()
    sendCommand(ScreenSharingMessageId.version, { clientName, protocol: protocolVersion, version: clientVersion })
  }

  function receive(id: number, body: any) {
    switch (id) {
      case ScreenSharingMessageId.askVersion:
        return void tellVersion()
      case ScreenSharingMessageId.start:
        heldBack = []
        return startSharing(body)
      case ScreenSharingMessageId.end:
      case ScreenSharingMessageId.otherEnd:
        return endSharing()
      case ScreenSharingMessageId.phoneCandidates:
        return tellWindow(ScreenSharingChannelEvent.receiveCandidates, body)
      case ScreenSharingMessageId.orientation:
        return tellWindow(ScreenSharingChannelEvent.notifyOrientationChange, body)
    }
  }

  function listen() {
    client.onSingleCommandRecv(({ fromUid, msg }) => {
      const { id, deviceId, body } = msg.content ?? {}
      logger.info(tag, 'onSingleCommandRecv', id)
      // Only the teacher's own phones may show something to the class.
      if (fromUid === config?.uid && deviceId === config?.deviceUid) receive(Number(id), body)
    })
    messages.handle(ScreenSharingChannelEvent.answerInvite, (_sender, answer: { answer: string }) => {
      sendCommand(ScreenSharingMessageId.answer, answer)
      for (const tell of heldBack ?? []) tell()
      heldBack = undefined
      if (store.get().isTeaching()) ensureBroadcast()
    })
    messages.handle(ScreenSharingChannelEvent.mayShow, async () => {
      const ready = sharing
      if (question) windows.show(WindowKey.main)
      await question?.catch(() => {})
      return ready !== undefined && sharing === ready
    })
    messages.handle(ScreenSharingChannelEvent.bye, sayBye)
    messages.handle(ScreenSharingChannelEvent.logout, logout)
    messages.on(ScreenSharingChannelEvent.sendCandidates, (_sender, candidates: IceCandidates) =>
      sendCommand(ScreenSharingMessageId.computerCandidates, candidates),
    )
  }

  async function readConfig(): Promise<ImClientConfig> {
    const deviceName = await tools.getComputerName()
    const { userInfo, device } = store.get()
    return {
      ...tools.centre,
      uid: userInfo?.userId ?? '',
      token: userInfo?.token ?? '',
      deviceName,
      deviceUid: device.deviceId || uuid(),
      appVersion: device.serviceVersion,
    }
  }

  /** Resolves when phones can reach this computer. */
  async function login() {
    if (linkUp) return
    try {
      const teacher = await readConfig()
      config = teacher
      logger.info(tag, 'current host is', teacher.host)
      await new Promise<void>((resolve) => {
        client.login(teacher, {
          connect() {
            logger.info(tag, 'im connect')
            linkUp = true
            resolve()
          },
          // The client comes back by itself.
          disconnect: () => logger.info(tag, 'im disconnect'),
          error: () => logger.error(tag, 'im error'),
        })
        if (!handlersRegistered) listen()
        handlersRegistered = true
      })
    } catch (error) {
      logger.error('[vxScreenSharingHelper login]', error)
    }
  }

  function logout() {
    client.logout()
    linkUp = false
  }

  return { login, logout }
}
