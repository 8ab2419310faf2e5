/**
 * Every address, key and id that a deployment may set. The defaults work on a machine without a network: servers
 * without an address are played by programs of this machine.
 *
 * To use real servers, write a JSON file with a record for each run mode, `{"production": {"servers": {"gateway":
 * "https://..."}}}`, and name it in the environment variable CLIENT_SETTINGS. What a record leaves out keeps its default.
 */
export interface Settings {
  servers: Servers
  ids: AppIds
  /** Handed to the storage driver with every upload. */
  storage: StorageSettings
  /** Domains of the platform's servers: requests to them and their sub-domains get the user's cookies. */
  platformDomains: string[]
  /** Sent as the referer to the platform's servers. */
  refererOrigin: string
  /** Public key of the request cipher: a 1024-bit RSA key as base64 of its DER form. */
  requestKey: string
  /** Where errors are reported; empty turns reporting off. */
  crashReports: string
  notices: Notices
  /** Folder of the companion programs (`accService`, `clipboardService`, ...); empty takes those beside the app. */
  companionFolder: string
  /** Folder in which local services announce their ports; empty starts a classroom service for this run. */
  discoveryFolder: string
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

export interface StorageSettings {
  appId: string
  /** Host names. */
  csEndpoint: string
  cgwEndpoint: string
  /** 16 and 32 hexadecimal characters. */
  appKey: string
  appSecret: string
}

/** Texts of the school or the vendor, shown as they are. */
export interface Notices {
  /** With a forced update that comes without release notes. */
  forcedUpdate: string
  /** Below the app's name and version, line by line. */
  legal: string[]
}

export const defaultSettings: Settings = {
  servers: {
    gateway: '',
    user: '',
    account: '',
    courseware: '',
    cloudStore: '',
    messageCentre: '',
    analytics: '',
    aiLearn: '',
    activity: '',
    tools: '',
    assets: '',
  },
  ids: {
    analytics: '0123456789abcdef0123456789abcdef',
    cloudStore: '10001',
    messageCentre: 'fedcba9876543210fedcba9876543210',
    messageCentreSecret: 'DemoSchoolDemoSchoolDemoSchool00',
    coursewareSigningKey: 'demokey',
  },
  storage: {
    appId: '10001',
    csEndpoint: 'store.localhost',
    cgwEndpoint: 'gateway.localhost',
    appKey: '0123456789abcdef',
    appSecret: '0123456789abcdef0123456789abcdef',
  },
  platformDomains: [],
  refererOrigin: '',
  requestKey:
    'MIGfMA0GCSqGSIb3DQEBAQUAA4GNADCBiQKBgQC6ebhzgIdLE+dxXfWZZOm8cjUhqMg8ejUBPhM0KQqDr20dOMQv/CJ9LQq6hSJoy1GYrVdeqkyoHvDeZuwJ18a4gqC+hgE7c5wwPFpWKLRzuWqSUlQfDpyF9itB4poAjBPiEcKZu/Bj2DnHt283Z44OjMOK/x1HEVSUerMfZAPKnQIDAQAB',
  crashReports: '',
  notices: {
    forcedUpdate: '当前版本已停止维护，请安装最新版本后继续使用。如有疑问，请联系学校的管理员。',
    legal: ['本软件受著作权法和国际条约保护。', '未经授权复制或传播本软件的全部或部分，将承担相应的法律责任。'],
  },
  companionFolder: '',
  discoveryFolder: '',
}
