import { expect, onTestFinished, test, vi } from 'vitest'
import { Emitter, handlerErrors } from './eventBus'

test('a handler that fails is reported, and the others go on', () => {
  const report = vi.spyOn(handlerErrors, 'report').mockImplementation(() => {})
  onTestFinished(() => report.mockRestore())
  const emitter = new Emitter<string>()
  const heard: string[] = []
  emitter.on(() => {
    throw new Error('broken')
  })
  emitter.on((news) => heard.push(news))
  emitter.emit('news')
  expect(heard).toEqual(['news'])
  expect(report).toHaveBeenCalledExactlyOnceWith(new Error('broken'))
})
