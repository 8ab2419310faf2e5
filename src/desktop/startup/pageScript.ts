import type { DesktopFacts } from '@shared/desktopFacts'
import type { Servers, Settings } from '@shared/settings'
import { hostname } from 'node:os'
import { sep } from 'node:path'
import { loadWindowUtilities } from '../host-window'
import { addressForPages, playerOrigin } from '../request-rules/localHosts'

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
    loadPaths: { VX_NOTE_IFRAME: { loadPath: playerAddress(servers) } },
  }
}

/** Where the pages lie that coursewares embed, the player learns from its own address. */
function playerAddress(servers: Servers) {
  const hosts = new URLSearchParams({
    tools: addressForPages(servers, 'tools'),
    activity: addressForPages(servers, 'activity'),
  })
  return `${playerOrigin}/index.html?${hosts}`
}
