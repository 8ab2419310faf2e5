/*
 * Passes each click on to the onClick of an existing stage tool, which is looked up at that
 * moment; `!` presumes that each of them has one.
 */
import { dictationStageTool } from '../../elements/dictation/tool-page/dictationStageTool'
import { hanziCardStageTool } from '../../elements/hanzi-card/hanziCardStageTool'
import { pinyinCardStageTool } from '../../elements/pinyin-card/pinyinCardStageTool'
import { classicalWorkElementStageTool } from '../../elements/poetry/poetryStageTool'
import type { Tools } from './Tools'

export const chineseTools: Tools = {
  汉字卡: () => hanziCardStageTool.onClick!(),
  拼音卡: () => pinyinCardStageTool.onClick!(),
  听写: () => dictationStageTool.onClick!(),
  古诗词: () => classicalWorkElementStageTool.onClick!(),
}
