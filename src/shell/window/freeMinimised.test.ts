import { expect, test, vi } from 'vitest'
import { freeMinimised } from './freeMinimised.ts'

test('the browser is asked for a picture only of a minimised page that stands still', async () => {
  const tell = vi.fn()
  await freeMinimised({ send: async () => ({ result: { type: 'number' } }), tell } as never)
  expect(tell).not.toHaveBeenCalled()
  await freeMinimised({ send: () => new Promise(() => {}), tell } as never)
  expect(tell).toHaveBeenCalledWith('Page.captureScreenshot')
})
