import { expect, test } from 'vitest'
import { cdp } from 'vitest/browser'
import { makePackage } from '../../../standins/courseware/makePackage'
import { textElement } from '../../../standins/courseware/slideElements'
import { report } from '../../../tools/benchmark'
import { testPlayer } from '../testing/testPlayer'

async function heapMb() {
  await cdp().send('HeapProfiler.collectGarbage')
  const { usedSize } = await cdp().send('Runtime.getHeapUsage')
  return usedSize / 2 ** 20
}

const lesson = (name: string) =>
  makePackage({
    slides: Array.from({ length: 30 }, (_, slide) => ({
      Elements: Array.from({ length: 20 }, (_, index) =>
        textElement(`${name} ${slide} ${index}`, { id: `t${index}`, x: 0, y: index * 30, width: 500, height: 30 }),
      ),
    })),
  })

test('twenty other coursewares leave nothing behind', { timeout: 120_000 }, async (context) => {
  const player = testPlayer()
  player.publish('a', lesson('a'))
  player.publish('b', lesson('b'))
  const play = await player.start('a')
  const switchTimes = async (times: number) => {
    for (let count = 0; count < times; count++) {
      const vxpakId = count % 2 ? 'a' : 'b'
      await play.switchVxpak({ vxpakId })
      await expect.poll(player.shownText).toContain(`${vxpakId} 0 0`)
    }
    await new Promise((resolve) => setTimeout(resolve, 1000))
  }
  // Until what is kept on purpose is there.
  await switchTimes(30)
  const before = await heapMb()
  await switchTimes(20)
  const after = await heapMb()
  report(context, { name: 'Heap after 20 switches of courseware', figure: after, floor: before, unit: 'MB' })
  expect(after).toBeLessThan(before * 1.05)
  player.close()
})
