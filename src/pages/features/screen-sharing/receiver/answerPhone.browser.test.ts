/*
 * Lets answerPhone talk to a real RTCPeerConnection that plays the phone in the same browser.
 * Window messages carry the answer and the candidates between the two, with handlers here in the
 * place of the host. One test waits for a drawn picture to arrive, the other lets the time for
 * connecting run out.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { windowMessageChannel } from '@pages/window-system'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import { type IceCandidates, ScreenSharingChannelEvent } from '../screenSharingMessages'
import { answerPhone } from './answerPhone'

let window: ReturnType<typeof openTestWindow>
beforeEach(() => void (window = openTestWindow()))
afterEach(() => window.close())

test('the screen of a phone arrives', async () => {
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width: 108, height: 234 })
  const pen = canvas.getContext('2d')!
  // A captured canvas gives a new frame when it is drawn on, so a single drawing might be over
  // before the connection stands.
  const drawing = setInterval(() => pen.fillRect(0, 0, 108, 234), 50)

  const phone = new RTCPeerConnection()
  const screen = canvas.captureStream()
  const sender = phone.addTransceiver(screen.getVideoTracks()[0], { streams: [screen] })
  // The format whose level the answer raises.
  const formats = RTCRtpSender.getCapabilities('video')!.codecs
  sender.setCodecPreferences(formats.filter(({ mimeType }) => mimeType === 'video/H264'))

  // Returns the promise, so that the invoke in answerPhone can wait until the phone knows the
  // answer; candidates added before it would be rejected.
  windowMessageChannel.handle(ScreenSharingChannelEvent.answerInvite, (_sender, { answer }) =>
    phone.setRemoteDescription({ type: 'answer', sdp: answer }),
  )
  windowMessageChannel.on(ScreenSharingChannelEvent.sendCandidates, (_sender, { candidates }: IceCandidates) =>
    candidates.forEach((candidate) => void phone.addIceCandidate(JSON.parse(candidate))),
  )
  phone.onicecandidate = ({ candidate }) => {
    // A null candidate marks the end of the gathering and becomes an empty list, which adds
    // nothing.
    const candidates = candidate ? [JSON.stringify(candidate)] : []
    windowMessageChannel.send(ScreenSharingChannelEvent.receiveCandidates, { candidates })
  }

  const video = document.body.appendChild(document.createElement('video'))
  Object.assign(video, { autoplay: true, muted: true })
  const offer = await phone.createOffer()
  const hangUp = answerPhone(
    { iceServers: [], offer: offer.sdp! },
    {
      onPicture: (picture) => (video.srcObject = picture),
      onLost() {},
    },
  )
  // Starts the gathering, so it comes after answerPhone has begun to listen. No await may stand
  // between the two: the phone can't take an answer before its own offer is set.
  await phone.setLocalDescription(offer)
  // NaN until the video has a size, which keeps the poll going. One digit allows a difference of
  // 0.05 from 0.46.
  await expect.poll(() => video.videoWidth / video.videoHeight).toBeCloseTo(108 / 234, 1)

  hangUp()
  phone.close()
  clearInterval(drawing)
  video.remove()
})

test('a phone that offers its screen and is gone before it connects is lost', async () => {
  // Must come before answerPhone, which sets its timer at once.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const phone = new RTCPeerConnection()
  phone.addTransceiver('video')
  const { sdp } = await phone.createOffer()
  phone.close()
  const onLost = vi.fn()
  const hangUp = answerPhone({ iceServers: [], offer: sdp! }, { onPicture() {}, onLost })
  // Goes past the 20 seconds for connecting. The timer fires once and isn't set again.
  vi.advanceTimersByTime(30_000)
  expect(onLost).toHaveBeenCalledOnce()
  hangUp()
})
