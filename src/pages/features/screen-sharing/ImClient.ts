import { md5 } from 'js-md5'
import platform from 'platform'
import { MsSDK } from '@pages/message-centre'

/** Who signs in at the message centre. */
export interface ImClientConfig {
  host: string
  appid: string
  /** Signs the login. */
  appSecret: string
  uid: string
  token: string
  /** By this name and id a phone knows this computer. */
  deviceName: string
  deviceUid: string
  appVersion: string
}

/** The number of this client's platform, and those of the phones and tablets that it talks to. */
const ownPlatform = 12
const phonePlatforms = [2, 3, 9, 13, 14, 15]

export const protocolVersion = 22

/** What this computer is able to do for a phone: show its screen. */
const screenSharingFeature = '7'

function loginOptions(config: ImClientConfig, now = Date.now()) {
  const { host, appid, appSecret, uid, token, appVersion, deviceUid, deviceName } = config
  return {
    host,
    appid,
    uid,
    token,
    platform: ownPlatform,
    heartbeat: 10,
    maxMessageSize: 40960,
    debug: false,
    data: {
      user: { token, timestamp: now, signature: md5(`appid=${appid}&timestamp=${now}&key=${appSecret}`) },
      extras: {
        appVersion,
        protocolVersion,
        loginTimestamp: now,
        deviceId: deviceUid,
        feature: [screenSharingFeature],
        name: deviceName,
        osInfo: {
          version: String(platform.os),
          isWin7: platform.os?.family === 'Windows Server 2008 R2 / 7',
        },
      },
    },
  }
}

interface ReceivedCommand {
  fromUid: string
  /** What the sender wrote. */
  msg: any
}

/** Speaks with the teacher's phones through the message centre. */
export class ImClient {
  constructor(private readonly sdk: MsSDK = new MsSDK()) {}

  /** Each login is a new connection; one that still waits for its link gives way. */
  login(config: ImClientConfig, on: { connect(): void; disconnect(): void; error(event: Event): void }) {
    this.sdk.logout()
    this.sdk.init(loginOptions(config))
    this.sdk.onConnect(on.connect).onDisconnect(on.disconnect).onError(on.error).login()
  }

  logout() {
    this.sdk.logout()
  }

  /** Stays through later logins, but needs a first one. */
  onSingleCommandRecv(listener: (command: ReceivedCommand) => void) {
    this.sdk.onSingleCommandRecv(({ fromUid, msg }) => {
      const read = readJson(msg)
      if (read) listener({ fromUid, msg: read })
    })
  }

  sendIMSingleCommand(msg: object, toUids: string[]) {
    return new Promise<void>((resolve, reject) => {
      this.sdk.sendIMSingleCommand({
        data: { toUid: toUids, msg, toPlatform: phonePlatforms, ttl: 0, flag: 0 },
        onSuccess: () => resolve(),
        onFail: reject,
        onTimeout: reject,
      })
    })
  }
}

function readJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined // Somebody else's command.
  }
}
