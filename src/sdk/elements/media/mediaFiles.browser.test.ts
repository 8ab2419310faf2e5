import { expect, test } from 'vitest'
import { film, song } from '../../../../standins/courseware/demoMedia'
import { probeMedia } from '../../kernel/media/mediaFileInfo'
import { mediaInsertOptions } from '../../kernel/media/mediaInsertOptions'
import { OptionMode } from '../../kernel/media/OptionMode'
import { testKernel } from '../../testing/testKernel'

const fileOf = ({ bytes }: typeof film) => new Blob([bytes as Uint8Array<ArrayBuffer>])
const addressOf = (resource: typeof film) => URL.createObjectURL(fileOf(resource))
const noMedium = URL.createObjectURL(new Blob(['text']))

test('files are known by their content, and measured before they are inserted', async () => {
  expect(await mediaInsertOptions.getRealFileType(fileOf(film))).toEqual({ ext: 'webm', mime: 'video/webm' })
  expect(await mediaInsertOptions.getVideoFileSize(addressOf(film))).toEqual({ width: 320, height: 180 })
  expect(await probeMedia(addressOf(film), 'video', false)).toEqual({ width: 320, height: 180, duration: 10 })
  expect(await probeMedia(addressOf(song), 'audio')).toMatchObject({ duration: 8, blob: { size: 64_044 } })

  expect(await mediaInsertOptions.getVideoFileSize(noMedium)).toEqual({ width: 500, height: 282 })
  expect(await probeMedia(noMedium, 'audio', false)).toEqual({ duration: 1 })
  expect(document.querySelector('audio')).toBe(null)
})

test('large media are fitted into the slide', () => {
  testKernel()
  expect(mediaInsertOptions.adjustSize(1000, 1000)).toEqual({ width: 720, height: 720 })
  expect(mediaInsertOptions.adjustSize(800, 600)).toEqual({ width: 800, height: 600 })
})

test('a host that has files transcoded may insert more kinds of video', () => {
  expect(mediaInsertOptions.VideoMineTypes).toEqual(['video/mp4'])
  new OptionMode().setOption('orvu', { options: { transcodeLoading: true } })
  expect(mediaInsertOptions.VideoMineTypes).toContain('video/x-flv')
  new OptionMode().setOptions({})
})
