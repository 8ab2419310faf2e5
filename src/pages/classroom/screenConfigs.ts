import { ScreenConfigType } from './classroomEnums'

export interface ScreenConfig {
  width: number
  height: number
  fps: number
}

export type ScreenConfigs = Record<ScreenConfigType, ScreenConfig>

export function buildScreenConfigs(platform: string | undefined): ScreenConfigs {
  return {
    [ScreenConfigType.list]: { width: 256, height: 144, fps: 1 },
    [ScreenConfigType.lowList]: { width: 256, height: 144, fps: 1 },
    [ScreenConfigType.llowList]: { width: 64, height: 36, fps: 1 },
    [ScreenConfigType.hightList]: { width: 640, height: 320, fps: 1 },
    [ScreenConfigType.detail]: { width: 1920, height: 1080, fps: 30 },
    [ScreenConfigType.mitiDetail]: { width: 1920, height: 1080, fps: platform === 'win32' ? 30 : 15 },
  }
}

const page = globalThis as { GLOBAL_VARS?: { platform?: string } }

/** What the classroom service is asked to capture. The frame rate of the wall's tiles is a setting, written here. */
export const screenConfigs = buildScreenConfigs(page.GLOBAL_VARS?.platform)
