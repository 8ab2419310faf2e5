/**
 * Every address, key and id that a deployment may set. A server without an address is played by a program on this
 * machine, so that the client works out of the box.
 */
export interface Settings {
  servers: Servers
  ids: AppIds
}

/** Base addresses without a closing slash, as in "https://gateway.school.example". */
export interface Servers {
  /** REST gateway and account login. */
  gateway: string
  /** User web service: QR login and account pages. */
  user: string
  account: string
  courseware: string
  cloudStore: string
  /** `ws://` or `wss://` address, or a host whose route is looked up first. */
  messageCentre: string
  analytics: string
  aiLearn: string
  /** Interactive activity pages. */
  activity: string
  /** Web tools that the courseware player embeds. */
  tools: string
  /** Pictures, sounds and textures of the courseware player. */
  assets: string
}

export interface AppIds {
  /** 32 hexadecimal digits. */
  analytics: string
  /** Five digits. */
  cloudStore: string
  /** 32 hexadecimal digits. */
  messageCentre: string
  /** Signs the login at the message centre. */
  messageCentreSecret: string
  /** Signs requests to the courseware service; 7 characters. */
  coursewareSigningKey: string
}
