import { merge } from 'lodash-es'
import type { StageToolBoxTheme } from '../../editing/stage-tool/StageToolContainers'
import { StageToolMode, StageToolPlatform } from '../../kernel/ids/IStageToolService'

interface SlotItemLook {
  width: string
  height: string
  fontSize: string
  fontColor: string
  hoverBgColor: string
  borderRadius: string
  iconDisplay: string
  textDisplay: string
  iconFontSize?: string
}

export interface StageToolTheme extends StageToolBoxTheme {
  slotItem: SlotItemLook
}

const light: StageToolTheme = {
  layout: { justifyContent: 'space-between' },
  slot: {
    borderRadius: '4px',
    bgColor: '#f4f6f9',
    boxShadow: '0px 0px 3px rgba(25, 29, 38, 0.15)',
    border: 'none',
  },
  slotItem: {
    width: '64px',
    height: '56px',
    fontSize: '12px',
    fontColor: '#626773',
    hoverBgColor: 'rgba(0, 0, 0, 0.05)',
    borderRadius: 'inherit',
    iconDisplay: 'initial',
    textDisplay: 'initial',
  },
}

const concise: StageToolTheme = {
  layout: { justifyContent: 'space-between' },
  slot: { borderRadius: '0px', bgColor: 'transparent', boxShadow: 'none', border: 'none' },
  slotItem: {
    width: '48px',
    height: '48px',
    fontSize: '12px',
    fontColor: '#626773',
    hoverBgColor: 'rgba(228, 228, 228, 0.2)',
    borderRadius: '50%',
    iconDisplay: 'initial',
    textDisplay: 'none',
  },
}

export const stageToolThemePresets = {
  [StageToolPlatform.pc]: { [StageToolMode.default]: light, [StageToolMode.concise]: concise },
  [StageToolPlatform.mobile]: { [StageToolMode.default]: light, [StageToolMode.concise]: undefined },
}

export const SMALL_SCREEN_WIDTH = 850
export const LARGE_SCREEN_WIDTH = 1920
const smallScreenSlotItemPreset = { width: '36px', height: '36px', textDisplay: 'none' }
const largeScreenSlotItemPreset = { fontSize: '12px', iconFontSize: '28px', width: '72px', height: '60px' }

function sizePatch(windowWidth: number): Partial<SlotItemLook> {
  if (windowWidth < SMALL_SCREEN_WIDTH) return smallScreenSlotItemPreset
  return windowWidth >= LARGE_SCREEN_WIDTH ? largeScreenSlotItemPreset : {}
}

/** `customize` has no look of its own; the bar is drawn in the usual one. */
export function stageToolTheme(
  platform: `${StageToolPlatform}`,
  mode: `${StageToolMode}`,
  windowWidth: number,
): StageToolTheme {
  const preset = (mode !== StageToolMode.customize && stageToolThemePresets[platform]?.[mode]) || light
  return platform === StageToolPlatform.pc ? merge({}, preset, { slotItem: sizePatch(windowWidth) }) : preset
}
