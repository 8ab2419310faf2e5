import { webAddress } from '@shared/judgeAddress'

/** Teachers leave out what a browser would add. */
export function completeAddress(typed: string) {
  if (/^https?:\/\//i.test(typed)) return typed
  return typed.startsWith('//') ? `https:${typed}` : `https://${typed}`
}

/** Whether a browser could open what the teacher has typed. */
export function isWebSite(typed: string): boolean {
  const address = webAddress(completeAddress(typed))
  // Chromium takes spaces and other signs in the name of a server, and escapes them.
  return address !== undefined && !new URL(address).hostname.includes('%')
}

export const notWebSiteText = '网址格式不正确'
