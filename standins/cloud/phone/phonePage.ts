import { htmlPage } from '../../frame/htmlPage'

/**
 * A phone of the teacher, to be opened in any browser: it shares its screen with the client that signed in last. It
 * speaks through the message centre's log and pushes, so it needs no link of its own.
 */
export const phonePage = htmlPage(
  '老师的手机',
  `<main style="display:grid;justify-items:center;align-content:start;gap:16px;background:#f4f6f9">
    <canvas width="540" height="1170" style="max-width:100%;max-height:calc(100vh - 100px);border:8px solid #191e22;border-radius:24px"></canvas>
    <div class="row"><button id="scan">扫码登录</button><button id="share" class="main">开始投屏</button>
      <button id="turn">转动手机</button><output class="hint"></output></div></main>`,
  `
  const canvas = document.querySelector('canvas')
  const pen = canvas.getContext('2d')
  const shareButton = document.querySelector('#share')
  const log = async () => (await fetch('/control/log')).json()

  const draw = () => {
    const { width, height } = canvas
    pen.fillStyle = '#e8f1ff'
    pen.fillRect(0, 0, width, height)
    pen.fillStyle = '#1764e0'
    pen.fillRect(0, 0, width, 90)
    pen.textAlign = 'center'
    pen.font = '40px sans-serif'
    pen.fillStyle = '#fff'
    pen.fillText('老师的手机', width / 2, 60)
    pen.fillStyle = '#191d26'
    pen.font = '64px sans-serif'
    pen.fillText(new Date().toLocaleTimeString('zh-CN'), width / 2, height / 2)
  }
  draw()
  setInterval(draw, 100)

  let computer
  const send = (id, body) => {
    const msg = { action: 'Mobile_Message', content: { id, deviceId: computer.deviceId, body } }
    const payload = { method: 'singleCmdData', fromAppid: 'phone', fromUid: computer.uid, fromPlatform: 2, msg }
    return fetch('/control/im', {
      method: 'POST',
      body: JSON.stringify({ uid: computer.uid, topic: 'im/cmd', payload }),
    })
  }

  let connection
  async function share() {
    const { body } = (await log()).findLast(({ endpoint }) => endpoint === 'CONNECT')
    computer = { uid: body.uid, deviceId: body.data.extras.deviceId }
    const startedAt = Date.now()
    const heard = new Set()
    const stream = canvas.captureStream(15)
    const own = (connection = new RTCPeerConnection())
    own.addTrack(stream.getVideoTracks()[0], stream)
    const offer = await own.createOffer()
    await send(711, { iceServers: [], offer: offer.sdp })
    // Its candidates don't wait for the answer. They come while the window that takes them still opens.
    own.onicecandidate = ({ candidate }) => candidate && send(713, { candidates: [JSON.stringify(candidate)] })
    await own.setLocalDescription(offer)
    shareButton.textContent = '结束投屏'

    const answers = {
      712: ({ answer }) => own.setRemoteDescription({ type: 'answer', sdp: answer }),
      714: ({ candidates }) => Promise.all(candidates.map((text) => own.addIceCandidate(JSON.parse(text)))),
      716: stop,
    }
    while (connection === own) {
      for (const { at, endpoint, body } of await log()) {
        if (endpoint !== 'singleCmd' || at < startedAt || heard.has(body.msg)) continue
        heard.add(body.msg)
        const { id, body: message } = JSON.parse(body.msg).content
        await answers[id]?.(message)
      }
      await new Promise((resolve) => setTimeout(resolve, 200))
    }
  }

  function stop() {
    connection?.close()
    connection = undefined
    shareButton.textContent = '开始投屏'
  }

  shareButton.onclick = async () => {
    if (!connection) return share()
    stop()
    await send(715, {})
  }
  document.querySelector('#turn').onclick = () => {
    Object.assign(canvas, { width: canvas.height, height: canvas.width })
    if (connection) send(721, { orientation: canvas.width > canvas.height ? 4 : 1 })
  }

  const playScan = (state) => fetch('/control/qr', { method: 'POST', body: JSON.stringify({ state }) })
  document.querySelector('#scan').onclick = async () => {
    const { ok } = await playScan('scanned')
    document.querySelector('output').textContent = ok ? '已扫码，正在确认' : '电脑上没有显示二维码'
    if (!ok) return
    await new Promise((resolve) => setTimeout(resolve, 1500))
    await playScan('confirmed')
    document.querySelector('output').textContent = '已确认登录'
  }`,
)
