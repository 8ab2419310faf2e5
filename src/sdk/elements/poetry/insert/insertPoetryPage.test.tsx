/*
 * Runs `insertPoetryPage` on a test kernel with two slides and checks the outcome through the
 * services. The background is stubbed, while the recitation goes through the real
 * `AudioComponent`. The undo has to come last, since it takes away the slide that the other checks
 * look at.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { testKernel } from '../../../testing/testKernel'
import { AudioComponent } from '../../audio/AudioComponent'
import { insertPoetryPage } from './insertPoetryPage'

afterEach(() => vi.restoreAllMocks())

test('a poem gets a slide of its own behind the current one, with its recitation, in one step', async () => {
  testKernel({ slides: 2, components: [AudioComponent] })
  const { stageService, slideService, historyService, modelService } = serviceAccessor
  vi.spyOn(stageService, 'generateBackground').mockResolvedValue({})
  const source = { _type: 'HttpUri', hash: 'h', url: 'http://school/recitation' } as const
  await insertPoetryPage({ title: '咏鹅', kind: 'shi', content: '鹅', backgroundSource: '', source })

  expect(stageService.getCurrSlideIndex()).toBe(1)
  expect(stageService.generateBackground).toHaveBeenCalledWith(expect.stringMatching(/./), undefined)
  // No slide id is given, so this finds the new elements only because the insertion jumped to
  // their slide.
  const elements = slideService.getElementIds().map((id) => modelService.getModelSync(id)!.data.getCopyData())
  expect(elements).toMatchObject([{ _type: 'ClassicalWorkElement' }, { mediaName: '咏鹅', source }])
  historyService.undo()
  expect(stageService.getSlideIds()).toEqual(['slide-1', 'slide-2'])
})
