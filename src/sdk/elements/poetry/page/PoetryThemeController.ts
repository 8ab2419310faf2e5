import { message } from 'antd'
import { recordStep } from '../../../editing/history/recordStep'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { colorBrushCreator } from '../../../model/brushes'
import { poemEditorNames } from '../records/PoemRecord'
import { poetrySkins } from '../records/poetrySkins'
import { getPoetryBackgroundUrl } from '../works/poetryBackgrounds'
import { recolorLine } from './poemColors'
import type { PoemPageData } from './PoemPageModel'

/** The colours of a page, which go with the background of its slide. */
export class PoetryThemeController {
  /** Skins are chosen faster than their pictures come. */
  private newest = -1

  constructor(private readonly data: PoemPageData) {}

  async changeSkin(index: number, slideId: string) {
    const { slideService } = serviceAccessor
    const skin = poetrySkins[index]
    if (!skin) return
    this.newest = index
    const source = await getPoetryBackgroundUrl(skin.backgroundId)
    if (this.newest !== index) return
    if (!source) return void message.error('背景图片加载失败，请稍后重试')
    const value = await slideService.createBackground(undefined, source)
    if (this.newest !== index) return
    recordStep(() => {
      this.handleThemeUpdate(index)
      slideService.setEditableProperty([{ property: 'background', value }], slideId)
    })
  }

  /** An index that no skin has does nothing. */
  handleThemeUpdate(index: number) {
    const skin = poetrySkins[index]
    if (!skin) return
    const themeBrush = colorBrushCreator(skin.themeBrush)
    const keyPointBrush = colorBrushCreator(skin.keyPointBrush)
    const lists = poemEditorNames.map((name) => {
      const lines = this.data.getIn(name) ?? []
      return [name, lines.map((line) => recolorLine(line, name, themeBrush, keyPointBrush))] as const
    })
    this.data.merge({ backgroundId: skin.backgroundId, themeBrush, keyPointBrush, ...Object.fromEntries(lists) })
  }
}
