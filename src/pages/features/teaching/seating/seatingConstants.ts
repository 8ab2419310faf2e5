import { DeviceScaleCategory, type DeviceScaleInfo } from '@pages/classroom'

/** Pixels at the normal zoom level. */
export const seatingConstants = {
  tileWidth: 136,
  tileHeight: 106,
  tileScreenWidth: 128,
  tileScreenHeight: 72,
  /** Between tiles outside of groups. */
  gridGapX: 8,
  gridGapY: 8,
  groupHeaderHeight: 36,
  /** Between the columns and the rows of a group. */
  gridColumnPadding: 4,
  gridRowPadding: 4,
  /** Left and right of a group's tiles. */
  containerPadding: 8,
  groupBottomPadding: 8,
  defaultGroupColumns: 2,
  canvasOrigin: { x: 20, y: 16 },
  /** Between a group and the next one. */
  groupGap: 24,
} as const

const { normal, small, medium, large } = DeviceScaleCategory

const deviceScaleInfos: Record<DeviceScaleCategory, DeviceScaleInfo> = {
  [normal]: { screenScale: 1, itemScaleX: 1, itemScaleY: 1, before: small, next: medium },
  [small]: { screenScale: 0.75, itemScaleX: 104 / 136, itemScaleY: 88 / 106, next: normal },
  [medium]: { screenScale: 1.5, itemScaleX: 200 / 136, itemScaleY: 142 / 106, before: normal, next: large },
  [large]: { screenScale: 2, itemScaleX: 264 / 136, itemScaleY: 178 / 106, before: medium },
}

/** A level that an older or newer version has saved reads as the normal one. */
export const getScaleInfo = (category: DeviceScaleCategory): DeviceScaleInfo =>
  deviceScaleInfos[category] ?? deviceScaleInfos[normal]
