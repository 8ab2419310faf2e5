import type { Size } from '../../kernel/base/PositionInfo'

export enum WebPresentationDisplayMode {
  FullScreen = 'FullScreen',
  Window = 'Window',
}

export enum WebPresentationZoomMode {
  Scale = 'Scale',
  Adaptive = 'Adaptive',
}

/** The web application that a card shows. */
export interface ElementSource {
  _type: 'ElementSource'
  appResourceId?: string
}

export interface StoredSize extends Size {
  _type: 'Size'
}

/** Cards with this tag show the application of `capsuleAppResourceId`. */
export const CAPSULE_TAG = 'dravo-capsule'
export const capsuleAppResourceId = '5c5d0d43f4f748409897211826ad5631'

export const supportedAppResourceIds = [capsuleAppResourceId, 'a25c859586f7402e918d311761b72127']
