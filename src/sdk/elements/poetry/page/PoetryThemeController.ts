/*
 * Gives a poetry page the background and the text colours of a skin. changeSkin hands the
 * background a callback, and that callback runs handleThemeUpdate, which recolours the lines of
 * the lists and merges them with the brushes and the background id. The brushes stay in the page
 * data, where key points that are marked later take their colours from.
 */
import { colorBrushCreator } from '../../../model/brushes'
import { PageBackground } from '../../PageBackground'
import { poemEditorNames } from '../records/PoemRecord'
import { poetrySkins } from '../records/poetrySkins'
import { getPoetryBackgroundUrl } from '../works/poetryBackgrounds'
import { recolorLine } from './poemColors'
import type { PoemPageData } from './PoemPageModel'

/** The colours of a page, which go with the background of its slide. */
export class PoetryThemeController {
  private readonly background = new PageBackground()

  constructor(private readonly data: PoemPageData) {}

  async changeSkin(index: number, slideId: string) {
    const skin = poetrySkins[index]
    if (!skin) return
    await this.background.change(getPoetryBackgroundUrl(skin.backgroundId), slideId, () =>
      this.handleThemeUpdate(index),
    )
  }

  /** An index that no skin has does nothing. */
  handleThemeUpdate(index: number) {
    const skin = poetrySkins[index]
    if (!skin) return
    const themeBrush = colorBrushCreator(skin.themeBrush)
    const keyPointBrush = colorBrushCreator(skin.keyPointBrush)
    const lists = poemEditorNames.map((name) => {
      // A list that the page doesn't have counts as empty, and is written back as an empty one.
      const lines = this.data.getIn(name) ?? []
      return [name, lines.map((line) => recolorLine(line, name, themeBrush, keyPointBrush))] as const
    })
    this.data.merge({ backgroundId: skin.backgroundId, themeBrush, keyPointBrush, ...Object.fromEntries(lists) })
  }
}
