/*
 * Checks the records of ruled paper without a stage: an older one with mere words is opened, saved
 * and opened again, and a new one is placed on a slide. The round trip shows that the font changes
 * on saving and changes back on reading.
 */
import { expect, test } from 'vitest'
import { elementFile } from '../../testing/elementFile'
import { RuledPaperComponent } from './RuledPaperComponent'
import { ruledPaperPlace } from './ruledPaperConstants'
import { ruledPaperCreator } from './ruledPaperCreator'
import type { RuledPaperModel } from './RuledPaperModel'

/**
 * Called by each test, so that each has a courseware of its own.
 */
const coursewareOf = () => elementFile<RuledPaperModel>(RuledPaperComponent)

test('a paper of an older courseware gets its text from its words, in handwriting', () => {
  const { open, save } = coursewareOf()
  // Two lines are 2 * 140.25 + 12 = 292.51 high, so this height means a scale of 2.
  const paper = open({ Id: 'old', Width: 296, Height: 585.02, Words: 'Tom &amp; Jerry&#xD;\nrun' })
  const { richText, lineColor, background } = paper.data.getSome(['richText', 'lineColor', 'background'])
  expect(richText.textLines.map(({ textRuns }) => textRuns[0].text)).toEqual(['Tom & Jerry\r\n', 'run'])
  expect([lineColor.color, background.color]).toEqual(['#3FC87D', '#fff'])
  expect(paper.ctrlElement.getScale()).toBeCloseTo(2)

  const saved = save(paper)
  // The carriage return in the text is left out of the words.
  expect(saved.Words).toBe('Tom & Jerry\nrun')
  const font = saved.RichText.TextLines[0].TextLine.TextRuns[0].TextRun.FontFamily
  expect(font.Source).toContain('#DravoEnglishHandwriting')
  const reopened = open({ ...saved, Id: 'new' })
  expect(reopened.data.get('richText').textLines[0].textRuns[0].fontFamily?.source).toBe('DravoEn')
})

test('a new paper lies in the middle of the slide with one empty line', () => {
  const paper = coursewareOf().show(ruledPaperCreator(ruledPaperPlace({ width: 1280, height: 720 })))
  // (1280 - 148) / 2 is 566, and (720 - 152.25) / 2 is 283.87.
  expect(paper.data.getSome(['x', 'y'])).toEqual({ x: 566, y: expect.closeTo(283.87) })
  expect(paper.data.get('richText').textLines).toHaveLength(1)
  expect(paper.ctrlElement.getScale()).toBe(1)
})
