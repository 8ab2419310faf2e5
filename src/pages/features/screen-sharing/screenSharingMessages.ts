/** Commands between a phone and this computer. */
export enum ScreenSharingMessageId {
  start = 711,
  answer = 712,
  phoneCandidates = 713,
  computerCandidates = 714,
  end = 715,
  /** Means the same as `end`. */
  otherEnd = 703,
  /** The teacher has ended the sharing. */
  bye = 716,
  orientation = 721,
  askVersion = 902,
  version = 903,
}

/** What a phone offers with its screen. */
export interface PhoneOffer {
  iceServers: RTCIceServer[]
  /** Its session description. */
  offer: string
}

/** Each candidate is the JSON text of an `RTCIceCandidateInit`. */
export interface IceCandidates {
  candidates: string[]
}

/** Which way up the phone is held: upright, upside down, or on one of its sides. */
export interface PhoneOrientation {
  orientation: 1 | 2 | 3 | 4
}

/** Between the host page, which hears the phone, and the window that shows it. */
export const ScreenSharingChannelEvent = {
  answerInvite: 'ScreenSharingChannelEvent--answerInvite',
  /**
   * Answered once the teacher has no question to answer that the phone's picture would cover. false: the sharing has
   * ended, and showing the window would open it again.
   */
  mayShow: 'ScreenSharingChannelEvent-mayShow',
  bye: 'ScreenSharingChannelEvent--bye',
  logout: 'ScreenSharingChannelEvent-logout',
  notifyOrientationChange: 'ScreenSharingChannelEvent-notifyOrientationChange',
  sendCandidates: 'ScreenSharingChannelEvent-sendCandidates',
  receiveCandidates: 'ScreenSharingChannelEvent-receiveCandidates',
} as const
