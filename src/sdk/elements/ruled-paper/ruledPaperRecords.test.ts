import { expect, test } from 'vitest'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISaveInfoService, type ParseOptions } from '../../kernel/ids/ISaveInfoService'
import type { SaveRecord } from '../../model/SaveRecord'
import { ElementsSaveInfoParser } from '../../save-info/elements/ElementsSaveInfoParser'
import { registerSaveInfoParsers } from '../../save-info/registerSaveInfoParsers'
import { testKernel } from '../../testing/testKernel'
import { RuledPaperComponent } from './RuledPaperComponent'
import { ruledPaperPlace } from './ruledPaperConstants'
import { ruledPaperCreator } from './ruledPaperCreator'
import type { RuledPaperModel } from './RuledPaperModel'

/** Papers as they go into a courseware and come out of it. */
function coursewareOf() {
  const kernel = testKernel({ components: [RuledPaperComponent] })
  registerSaveInfoParsers()
  const options = { parseService: { saveInfo: kernel.get(ISaveInfoService) } } as ParseOptions
  const show = (record: SaveRecord) => {
    kernel.get(IModelService).createModelByData(record.id!, record)
    return kernel.get(IModelService).getModelSync<RuledPaperModel>(record.id!)!
  }
  return {
    show,
    open: (stored: object) => show(ElementsSaveInfoParser.parse([{ RuledPaper: stored }], options)!.elements[0]),
    save: ({ data }: RuledPaperModel) =>
      ElementsSaveInfoParser.deparse([data.toSaveInfo()], [], options).elements[0].RuledPaper as SaveRecord,
  }
}

test('a paper of an older courseware gets its text from its words, in handwriting', () => {
  const { open, save } = coursewareOf()
  const paper = open({ Id: 'old', Width: 296, Height: 585.02, Words: 'Tom &amp; Jerry&#xD;\nrun' })
  const { richText, lineColor, background } = paper.data.getSome(['richText', 'lineColor', 'background'])
  expect(richText.textLines.map(({ textRuns }) => textRuns[0].text)).toEqual(['Tom & Jerry\r\n', 'run'])
  expect([lineColor.color, background.color]).toEqual(['#3FC87D', '#fff'])
  expect(paper.ctrlElement.getScale()).toBeCloseTo(2)

  const saved = save(paper)
  expect(saved.Words).toBe('Tom & Jerry\nrun')
  const font = saved.RichText.TextLines[0].TextLine.TextRuns[0].TextRun.FontFamily
  expect(font.Source).toContain('#DravoEnglishHandwriting')
  const reopened = open({ ...saved, Id: 'new' })
  expect(reopened.data.get('richText').textLines[0].textRuns[0].fontFamily?.source).toBe('DravoEn')
})

test('a new paper lies in the middle of the slide with one empty line', () => {
  const paper = coursewareOf().show(ruledPaperCreator(ruledPaperPlace({ width: 1280, height: 720 })))
  expect(paper.data.getSome(['x', 'y'])).toEqual({ x: 566, y: expect.closeTo(283.87) })
  expect(paper.data.get('richText').textLines).toHaveLength(1)
  expect(paper.ctrlElement.getScale()).toBe(1)
})
