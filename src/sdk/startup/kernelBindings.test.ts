import { expect, test } from 'vitest'
import { allServiceIds, boundServiceIds, missingServices } from '../testing/missingServices'
import { testKernel } from '../testing/testKernel'

for (const id of boundServiceIds)
  test(`${id.description} can be asked for first, and there is one of it`, () => {
    const { get } = testKernel({ doubles: missingServices })
    expect(get(id)).toBe(get(id))
  })

test('separately built code finds the global services by their names, and no others', () => {
  const globals = allServiceIds.filter((id) => Symbol.keyFor(id)).map((id) => id.description)
  expect(globals.toSorted()).toEqual([
    'IAlignService',
    'ICrossSlideElementService',
    'IEditPictureService',
    'IElementService',
    'IEventService',
    'IGroupService',
    'IInitDataProvider',
    'IPluginLoader',
    'IScreenshotService',
    'IThumbnailsService',
    'IWidgetService',
  ])
})
