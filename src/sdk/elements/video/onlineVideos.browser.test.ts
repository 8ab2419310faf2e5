import { afterEach, expect, test } from 'vitest'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { testStage } from '../../testing/testStage'
import { onlineVideoStageTool } from './onlineVideos'
import { parseYouTubeLink } from './youTubeLink'
import { YouTubePlayer } from './YouTubePlayer'

let close = () => {}
afterEach(() => close())

const frame = () => document.querySelector<HTMLIFrameElement>('#orvu__video-dialog-iframe')
/** As if the page in the frame had posted it. */
const post = (from: HTMLIFrameElement, data: unknown, origin = location.origin) =>
  window.dispatchEvent(new MessageEvent('message', { data, origin, source: from.contentWindow }))

test('the video that is picked on the web page comes onto the slide in one step', async () => {
  const stage = testStage({ slides: 1, editMode: 'edit' })
  close = stage.close
  const { get } = stage.kernel
  const elements = () => get(ISlideService).getCtrlSlide().getElementIds().length
  onlineVideoStageTool.onClick!()
  const InsertVideo = { url: 'https://a.example/water.mp4', name: '水的循环' }
  post(frame()!, JSON.stringify({ name: 'InsertDictations', params: [] }))
  post(frame()!, { InsertVideo }, 'https://b.example')
  post(frame()!, { InsertVideo })
  await expect.poll(frame).toBe(null)
  expect(elements()).toBe(1)
  get(IHistoryService).undo()
  expect(elements()).toBe(0)
})

for (const [address, link] of [
  ['https://www.youtube.com/watch?v=ab_C-1&t=90', { videoId: 'ab_C-1', startTime: 90 }],
  ['https://youtu.be/ab_C-1?t=1m30s', { videoId: 'ab_C-1', startTime: 0 }],
  ['https://a.example/film.mp4?v=3', undefined],
] as const)
  test(`${address} leads to ${link ? `the video ${link.videoId}` : 'a file'}`, () =>
    expect(parseYouTubeLink(address)).toEqual(link))

test('the player of a video site says where it is, and nobody else can', () => {
  const player = new YouTubePlayer({ videoId: 'a', startTime: 90 })
  document.body.append(player.frame)
  close = () => {
    player.release()
    player.frame.remove()
  }
  const info = (fields: object) => JSON.stringify({ event: 'infoDelivery', info: fields })
  post(player.frame, info({ currentTime: 5 }))
  expect([player.currentTime, player.playing]).toEqual([90, false])
  post(player.frame, info({ playerState: 1, duration: 200 }), 'https://www.youtube.com')
  post(player.frame, info({ currentTime: 91 }), 'https://www.youtube.com')
  expect([player.currentTime, player.duration, player.playing]).toEqual([91, 200, true])
})
