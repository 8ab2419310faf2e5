import { SaxesParser } from 'saxes'
import { expect, test } from 'vitest'
import { makePackage } from '../../../standins/courseware/makePackage'
import { fadeIn, shapeElement, textElement } from '../../../standins/courseware/slideElements'
import { medianMs, report } from '../../../tools/benchmark'
import { FileOptType } from '../kernel/ids/IStorageService'
import { describeFiles, testStorage } from '../testing/testStorage'
import { toJsonx } from './xml/toJsonx'
import { toXml } from './xml/toXml'

const box = { x: 1, y: 2, width: 3, height: 4 }
/** About 100 KB of XML. */
const elements = Array.from({ length: 90 }, (_, index) => {
  const place = { id: `e${index}`, ...box }
  if (index % 2) return textElement('第一段\n第二段', place)
  return shapeElement('Rectangle', 'M0 0L1 1', { ...place, animations: [fadeIn(`a${index}`, index)] })
})
const slides = (count: number) => Array.from({ length: count }, () => ({ Elements: elements }))

test('an XML part to nodes and back', async (context) => {
  const { bytes } = makePackage({ slides: slides(1) })[2]
  const xml = new TextDecoder().decode(bytes).repeat(1)
  const floor = await medianMs(50, () => new SaxesParser({ position: false }).write(xml).close())
  const reading = await medianMs(50, () => toJsonx(xml))
  const node = toJsonx(xml)!
  const writing = await medianMs(50, () => toXml(node))
  const megabytes = bytes.length / 1e6
  report(context, { name: `read ${megabytes.toFixed(2)} MB of XML`, figure: reading, floor, unit: 'ms' })
  report(context, { name: 'write it', figure: writing, floor, unit: 'ms' })
  expect(reading).toBeLessThan(3 * floor)
})

test('a courseware of 60 slides opens, and opens again from its copy', async (context) => {
  const { storage } = testStorage()
  const document = describeFiles(makePackage({ slides: slides(60) }))
  const texts = await Promise.all(document.files.map(async ({ url }) => (await fetch(url!)).text()))
  const floor = await medianMs(5, () => texts.forEach((xml) => new SaxesParser({ position: false }).write(xml).close()))
  const opening = await medianMs(5, () => storage.open(document))
  const copy = storage.currentStorageModel
  const reopening = await medianMs(5, () => storage.openByCache({ model: structuredClone(copy) }, document))
  report(context, { name: 'open 60 slides', figure: opening, floor, unit: 'ms' })
  report(context, { name: 'open them from the saved copy', figure: reopening, floor: opening, unit: 'ms' })
  expect(reopening).toBeLessThan(opening / 2)
})

test('one changed slide of 200 is saved', async (context) => {
  const { storage } = testStorage()
  await storage.open(describeFiles(makePackage({ slides: slides(200) })))
  const { board, slides: records } = storage.currentStorageModel
  const floor = await medianMs(50, () => JSON.stringify(records[100]))
  let width = 0
  const figure = await medianMs(50, () => {
    const saveInfo = { ...records[100]!, width: ++width }
    const change = { index: 100, saveInfo, operateType: FileOptType.Modify }
    return storage.save({ newModel: { board, slides: records.with(100, saveInfo) }, diffModel: { slides: [change] } })
  })
  report(context, { name: 'save one changed slide of 200', figure, floor, unit: 'ms' })
})
