import { webAddress } from '@shared/judgeAddress'

/** Teachers leave out what a browser would add. */
export function completeAddress(typed: string) {
  if (/^https?:\/\//i.test(typed)) return typed
  return typed.startsWith('//') ? `https:${typed}` : `https://${typed}`
}

/** Whether a browser could open what the teacher has typed. */
export const isWebSite = (typed: string) => webAddress(completeAddress(typed)) !== undefined

export const notWebSiteText = '网址格式不正确'
