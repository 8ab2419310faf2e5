import { LoggerClient } from '@pages/channels'
import { windowMessageChannel } from '@pages/window-system'
import { type IceCandidates, type PhoneOffer, ScreenSharingChannelEvent } from '../screenSharingMessages'
import { raiseVideoLevel } from './raiseVideoLevel'

const tag = 'vxScreenSharing'

/** A short gap in the network heals by itself. */
const lostAfterMs = 5000

/** Meanwhile the class sees the teacher's screen without the phone's. */
const connectMs = 20_000

interface PhoneEvents {
  onPicture(picture: MediaStream): void
  /** The phone is gone, and its last picture would stay; or it never came. */
  onLost(): void
}

/** Connects with the phone. Returns what ends the connection. */
export function answerPhone({ iceServers, offer }: PhoneOffer, { onPicture, onLost }: PhoneEvents): () => void {
  const connection = new RTCPeerConnection({ iceServers })
  connection.ontrack = ({ track, streams }) => {
    if (track.kind === 'video') onPicture(streams[0])
  }
  let lostTimer = setTimeout(onLost, connectMs)
  connection.onconnectionstatechange = () => {
    const { connectionState: state } = connection
    if (state === 'connecting') return
    clearTimeout(lostTimer)
    if (state === 'failed') onLost()
    else if (state === 'disconnected') lostTimer = setTimeout(onLost, lostAfterMs)
  }
  connection.onicecandidate = ({ candidate }) => {
    if (!candidate) return
    const candidates: IceCandidates = { candidates: [JSON.stringify(candidate)] }
    windowMessageChannel.send(ScreenSharingChannelEvent.sendCandidates, candidates)
  }
  const stopListening = windowMessageChannel.on(
    ScreenSharingChannelEvent.receiveCandidates,
    (_sender, { candidates }: IceCandidates) => addCandidates(connection, candidates),
  )
  answerOffer(connection, offer).catch((error) => LoggerClient.error(tag, 'answerOffer', error))
  return () => {
    clearTimeout(lostTimer)
    stopListening()
    connection.close()
  }
}

async function answerOffer(connection: RTCPeerConnection, offer: string) {
  await connection.setRemoteDescription({ type: 'offer', sdp: offer })
  const { sdp = '' } = await connection.createAnswer()
  const answer = raiseVideoLevel(sdp)
  // The phone must know the answer before candidates reach it, and these come with the local description.
  await windowMessageChannel.invoke(ScreenSharingChannelEvent.answerInvite, { answer })
  await connection.setLocalDescription({ type: 'answer', sdp: answer })
}

function addCandidates(connection: RTCPeerConnection, candidates: string[]) {
  try {
    for (const candidate of candidates) {
      // There are others.
      connection.addIceCandidate(JSON.parse(candidate)).catch(() => {})
    }
  } catch (error) {
    LoggerClient.error(tag, 'receiveCandidates', error)
  }
}
