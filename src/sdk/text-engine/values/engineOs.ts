/**
 * Tests one user agent text against patterns at load and shares the resulting platform flags;
 * without a navigator the text is empty and each flag is false.
 */
const userAgent = globalThis.navigator?.userAgent ?? ''

export function readPlatform(agent: string) {
  return {
    isMac: /macintosh|mac os x/i.test(agent),
    isWindows: /windows|win32/i.test(agent),
    isMobile: /android|webos|iphone|ipad|ipod|blackberry|iemobile|opera mini/i.test(agent),
    // Chromium names Safari too.
    isSafari: /safari/i.test(agent) && !/chrome|chromium|crios|edg|android/i.test(agent),
  }
}

export const engineOs = readPlatform(userAgent)
export { engineOs as os }
