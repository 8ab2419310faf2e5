import type { GlobalVars } from '@shared/exposed'

/** Servers and ids of this run. The run mode has chosen them before the page loads. */
function readAppEnvConfig({ servers, ids }: Partial<GlobalVars> = {}) {
  return {
    mervik: { appId: ids?.analytics ?? '' },
    /** Where the teacher's phones find this computer. The secret signs the login there. */
    messageCentre: {
      host: servers?.messageCentre ?? '',
      appid: ids?.messageCentre ?? '',
      appSecret: ids?.messageCentreSecret ?? '',
    },
    servers: {
      /** The REST gateway. */
      default: { url: servers?.gateway ?? '' },
      /** QR login and account pages. */
      user: { url: servers?.user ?? '' },
      cstore: { appId: ids?.cloudStore ?? '', url: servers?.cloudStore ?? '' },
      account: { url: servers?.account ?? '' },
      /** Courseware. */
      orvu: { url: servers?.courseware ?? '' },
      aiLearn: { url: servers?.aiLearn ?? '' },
    },
    /** The courseware player's requests for these paths go on to another server. */
    proxy: { '/orvu': { target: servers?.courseware ?? '' } },
  }
}

export const AppEnvConfig = readAppEnvConfig(globalThis.GLOBAL_VARS)
