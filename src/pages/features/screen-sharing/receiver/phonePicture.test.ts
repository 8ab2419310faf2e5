/*
 * Checks the pure calculations behind the picture: the window's size, the turn of the video and
 * the H.264 level in the answer. The tables give one test per row.
 */
import { expect, test } from 'vitest'
import { fitWindow, turnPicture } from './phonePicture'
import { raiseVideoLevel } from './raiseVideoLevel'

const size = (width: number, height: number) => ({ width, height })
const phone = size(1080, 2340)

// Width is limited first: 1080 x 2340 becomes 375 wide and 375 * 2340 / 1080 = 812.5, rounded to
// 813, high. With 4000 the height would be 1389, so the screen's 900 cuts it. Orientations 3 and 4
// exchange the two results.
for (const [what, picture, orientation, expected] of [
  ['a phone', phone, undefined, size(375, 813)],
  ['a tablet on its side', size(1920, 1080), undefined, size(375, 211)],
  ['a phone higher than the screen', size(1080, 4000), undefined, size(375, 900)],
  ['a small picture', size(180, 390), undefined, size(180, 390)],
  ['a phone turned on its side', phone, 4, size(813, 375)],
  ['a phone turned on its side, and its picture with it', size(2340, 1080), 3, size(813, 375)],
  ['a phone turned back', phone, 1, size(375, 813)],
] as const) {
  test(`the window fits ${what}`, () => expect(fitWindow(picture, 900, orientation)).toEqual(expected))
}

// In the second row the window is high and the picture wide, so the angle for 4 applies, 90, and
// the sides are swapped.
for (const [what, orientation, window, picture, expected] of [
  ['upright where window and picture stand alike', 4, size(375, 813), phone, { angle: 0, swapped: false }],
  ['turned where they don’t', 4, size(375, 813), size(2340, 1080), { angle: 90, swapped: true }],
  ['turned the other way', 3, size(813, 375), phone, { angle: 270, swapped: true }],
  ['as the phone says before it comes', 2, undefined, undefined, { angle: 180, swapped: false }],
] as const) {
  test(`the picture stands ${what}`, () => expect(turnPicture(orientation, window, picture)).toEqual(expected))
}

test('only the first video may be sent in full size', () => {
  const video = (port: number) =>
    `m=video ${port} UDP/TLS/RTP/SAVPF 102\r\na=rtpmap:102 H264/90000\r\n` +
    'a=fmtp:102 packetization-mode=1;profile-level-id=42e01f\r\n'
  const head = 'v=0\r\no=- 1 2 IN IP4 127.0.0.1\r\ns=-\r\nt=0 0\r\n'
  const raised = video(9).replace('42e01f', '42e032')
  // Compares the whole text, so parsing and writing must also leave every other line and its order
  // as they were.
  expect(raiseVideoLevel(head + video(9) + video(10))).toBe(head + raised + video(10))
})
