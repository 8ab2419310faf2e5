/*
 * Checks fetching and saving files, inserting media and mirroring paths. A faked `fetch` notes
 * each address in `fetched` and answers 404 to those with "gone" in them, so the tests can count
 * requests without a network.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { prepareMediaInsert } from '../media/prepareMediaInsert'
import { getBlobFromUrl } from './fetchBlob'
import { FileDownload } from './FileDownload'
import { mirrorPathInBounds } from './paths'

const fetched: string[] = []
beforeEach(() => {
  fetched.length = 0
  vi.spyOn(window, 'fetch').mockImplementation(async (address) => {
    fetched.push(String(address))
    // Made anew for each call, because the body of a response can be read only once.
    return new Response('content', { status: String(address).includes('gone') ? 404 : 200 }) as never
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('a file is fetched once, and an error page is never taken for it', async () => {
  await getBlobFromUrl('https://a.example/1.png')
  expect(new TextDecoder().decode((await getBlobFromUrl('https://a.example/1.png')).arrayBuffer)).toBe('content')
  expect(fetched).toHaveLength(1)
  for (let time = 0; time < 2; time++)
    await expect(getBlobFromUrl('https://a.example/gone.png')).rejects.toThrow('status 404')
  // One for the picture and two for the missing file: a failure isn't remembered, so asking again
  // fetches again.
  expect(fetched).toHaveLength(3)
})

test('a download follows signed links of any length, and saves no error page', async () => {
  // Has to come before `download`, which puts off the click with a timer.
  vi.useFakeTimers()
  const saved: string[] = []
  vi.spyOn(URL, 'createObjectURL').mockReturnValue('blob:saved')
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    saved.push(this.download)
  })
  const options = { fileName: 'film.mp4', needDownload: true }
  await new FileDownload(`https://a.example/film?signature=${'x'.repeat(3000)}`, options).download()
  await expect(new FileDownload('https://a.example/gone', options).download()).rejects.toThrow('status 404')
  // Goes past both waits of `FileDownload`: 66 ms until the click and 250 ms more until the
  // address is revoked.
  vi.advanceTimersByTime(1000)
  expect(saved).toEqual(['film.mp4'])
})

test('media that say their size are not fetched', async () => {
  const request = { type: 'picture', source: 'https://a.example/2.png', name: 'cat', originWidth: 4, originHeight: 3 }
  const [picture] = await prepareMediaInsert({ elements: [request] })
  expect(picture).toMatchObject({ source: request.source, pictureName: 'cat', size: 0, metaWidth: 1 })
  expect(fetched).toEqual([])
})

// Both boxes reach from 0 to 10, so x becomes 10 - x. The arc also turns its rotation from 30 to
// -30 and its sweep flag from 1 to 0.
for (const [path, mirrored] of [
  ['M 0 0 L 10 0 L 10 5 Z', 'M10 0L0 0L0 5Z'],
  ['M0,0 H10 V5 A 5 5 30 0 1 0 5 Z', 'M10 0H0V5A5 5 -30 0 0 10 5Z'],
] as const)
  test(`${path} mirrored is ${mirrored}`, () => expect(mirrorPathInBounds(path)).toBe(mirrored))
