/** What the user-agent text tells about the device and the browser. */
export function readOs(userAgent: string) {
  // Patterns without the `i` flag match upper and lower case exactly.
  const has = (pattern: RegExp) => pattern.test(userAgent)
  const isAndroid = has(/Android/)
  // Android tablets are told from phones by the lack of "Mobile" in their text.
  const isTablet = has(/iPad|PlayBook/) || (isAndroid && !has(/Mobile/)) || (has(/Firefox/) && has(/Tablet/))
  const isPhone = has(/iPhone/) && !isTablet
  // The flags don't exclude each other: an Android phone usually names Linux as well and sets
  // both.
  return {
    isMobile: has(/Android|webOS|iPhone|iPad|iPod|BlackBerry|IEMobile|Opera Mini/i),
    isIOS: has(/iphone|ipod|ipad/i),
    isAndroid,
    isTablet,
    isPhone,
    isPc: !isPhone && !isAndroid && !has(/Windows Phone|SymbianOS/),
    isMac: has(/macintosh|mac os x/i),
    isWindows: has(/windows|win32/i),
    isLinux: has(/Linux/),
    isChrome: has(/Chrome|CriOS/),
    isSafari: has(/Safari/) && !has(/Chrome/),
    isFireFox: has(/Firefox/),
    isWeiXin: has(/MicroMessenger/i),
    isQQBrowser: has(/M?QQBrowser/),
    isIOS12: has(/iPhone OS 12/),
    isIOS10_3_3: has(/iPhone OS 10_3_3/),
  }
}

/**
 * Read once, when the module loads, and without failing where there is no `navigator`.
 */
export const os = readOs(globalThis.navigator?.userAgent ?? '')
