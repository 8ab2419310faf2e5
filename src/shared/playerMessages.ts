/** What the window around the player page asks of it, by the `type` of the message. */
export interface PlayerRequests {
  /** Shows a courseware. An empty version means the newest. */
  extraState: PackageRequest
  /** Shows the pictures at these addresses. */
  pictures: string[]
  /** Puts pictures into a courseware. */
  insertion: PictureInsertion
}

export type PlayerRequest = {
  [Type in keyof PlayerRequests]: { type: Type; data: PlayerRequests[Type] }
}[keyof PlayerRequests]

export interface PackageRequest {
  /** The cloud file's id. */
  vxFileUid: string
  version?: string | number | null
}

export interface PictureInsertion {
  vxFileUid: string
  /** Without it the courseware service takes no changes. */
  signingKey: string
  pictures: PictureToInsert[]
}

export interface PictureToInsert {
  source: string
  width: number
  height: number
  /** Degrees. The size is that of the unturned picture. */
  rotation: number
}

/** What the slide on show is, and where its courseware stands. */
export interface ShownSlide {
  slide: { curSlideId: string; slideIndex: number }
  activity: { containActivity: boolean; activityType: string }
  vxpak: { vxpakId: string; version: string | number | null }
}

/** What the player page tells the window around it. */
export type PlayerMessage =
  | { type: 'onSlideChange'; data: ShownSlide }
  | { type: 'onSlideScaleChange'; data: { scale: number; width: number; height: number } }
  | { type: 'onPointerup' }
  | { type: 'onError'; data: string }
  /** Of the pictures on show: the place of the one that is seen alone, or nothing while all are. */
  | { type: 'onPictureChange'; data: number | undefined }
  | { type: 'exitDisplay' | 'minimize' }
  | { type: 'insertVx'; data: PictureToInsert[] }
  /** Large pictures take their time. */
  | { type: 'onInsertProgress' }
  /** The number of the first page with the pictures, or why there is none. */
  | { type: 'onInsertEnd'; data: { page: number } | { problem: string } }
