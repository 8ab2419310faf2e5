import type { DesktopFacts } from '@shared/desktopFacts'
import type { Settings } from '@shared/settings'
import { hostname } from 'node:os'
import { sep } from 'node:path'
import { loadWindowUtilities } from '../host-window'

/** What runs in every window of the app before its page: the built bridge with the facts that it starts from. */
export function pageScript(bridge: string, settings: Settings): string {
  return `const desktopFacts = ${JSON.stringify(pageFacts(settings))};\n${bridge}`
}

function pageFacts({ servers, ids, notices }: Settings): DesktopFacts {
  return {
    globalVars: {
      runmode: process.env.runmode,
      debugMode: process.env.DARE_DEBUG_MODE,
      platform: process.platform,
      systemIdentifier: loadWindowUtilities()?.IsWin11?.() === 1 ? 'win11' : undefined,
      hostName: hostname(),
      servers,
      ids,
      notices,
    },
    pathSeparator: sep,
    // The courseware player gets an origin of its own, and with it no way to this machine's files.
    loadPaths: { VX_NOTE_IFRAME: { loadPath: 'http://player.localhost/index.html' } },
  }
}
