import { htmlPage } from '../frame/htmlPage'

interface Experiment {
  title: string
  subject: string
  /** What the slider changes, and how far. */
  slider: { label: string; unit: string; from: number; to: number; value: number }
  /** From the slider's value and the seconds since the start to a drawing of 200 x 120. */
  draw(value: number, time: number): string
  /** What can be read off. */
  read(value: number): string
}

/** The page gets the source of `draw` and `read`, so these may use nothing from outside. */
const experiments: Record<string, Experiment> = {
  pendulum: {
    title: '单摆',
    subject: '物理 · 周期与摆长',
    slider: { label: '摆长', unit: '厘米', from: 20, to: 100, value: 60 },
    draw: (length, time) => {
      const angle = 28 * Math.cos(time * Math.sqrt(980 / length))
      const end = 18 + length * 0.8
      return `<path d="M60 10H140" stroke="#4e5969" stroke-width="3"/><g transform="rotate(${angle} 100 10)">
        <path d="M100 10V${end}" stroke="#4e5969"/><circle cx="100" cy="${end}" r="8" fill="#1764e0"/></g>`
    },
    read: (length) => `周期 ${(2 * Math.PI * Math.sqrt(length / 980)).toFixed(2)} 秒`,
  },
  slope: {
    title: '斜面上的小球',
    subject: '物理 · 匀加速运动',
    slider: { label: '坡度', unit: '度', from: 5, to: 30, value: 20 },
    draw: (degrees, time) => {
      const slope = (degrees * Math.PI) / 180
      const acceleration = 9.8 * Math.sin(slope)
      // The slope is 4 metres long. At its end the ball rests for half a second and starts again.
      const rollTime = Math.sqrt(8 / acceleration)
      const metres = Math.min((acceleration * (time % (rollTime + 0.5)) ** 2) / 2, 4)
      const top = 112 - 160 * Math.sin(slope)
      const x = 20 + metres * 40 * Math.cos(slope) + 8 * Math.sin(slope)
      const y = top + metres * 40 * Math.sin(slope) - 8 * Math.cos(slope)
      return `<path d="M20 ${top}L${20 + 160 * Math.cos(slope)} 112H20z" fill="#d8dbe1"/>
        <circle cx="${x}" cy="${y}" r="8" fill="#ff7d00"/>`
    },
    read: (degrees) => `加速度 ${(9.8 * Math.sin((degrees * Math.PI) / 180)).toFixed(2)} 米/秒²`,
  },
}

/** A still of the experiment. */
export function experimentPicture(name: string) {
  const experiment = experiments[name]
  const drawing = experiment?.draw(experiment.slider.value, 0.7) ?? ''
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 120" width="400" height="240">
    <rect width="200" height="120" fill="#f4f6f9"/>${drawing}</svg>`
}

/** The experiment itself: it runs, and the slider changes it. */
export function experimentPage(name: string) {
  const experiment = experiments[name]
  if (!experiment) return htmlPage('仿真实验', '<main><h1>没有这个实验</h1></main>', '')
  const { title, slider, draw, read } = experiment
  return htmlPage(
    title,
    `<main style="flex:none;height:calc(100vh - 57px);display:flex;flex-direction:column"><h1>${title}</h1>
      <svg viewBox="0 0 200 120" style="flex:1;min-height:0;background:#f4f6f9;border-radius:12px"></svg></main>
    <footer><label class="row">${slider.label}
      <input type="range" min="${slider.from}" max="${slider.to}" value="${slider.value}"><output></output></label>
      <strong></strong></footer>`,
    `const draw = ${draw}
    const read = ${read}
    const slider = document.querySelector('input')
    let startedAt = 0
    const tell = () => {
      document.querySelector('output').textContent = slider.value + ' ${slider.unit}'
      document.querySelector('strong').textContent = read(Number(slider.value))
    }
    slider.oninput = () => { startedAt = performance.now(); tell() }
    tell()
    const show = (now) => {
      document.querySelector('svg').innerHTML = draw(Number(slider.value), Math.max(0, now - startedAt) / 1000)
      requestAnimationFrame(show)
    }
    requestAnimationFrame(show)`,
  )
}

const cards = Object.entries(experiments).map(
  ([name, { title, subject }]) => `<article class="card"><img src="/embedpc3/pictures/${name}" alt="">
    <strong>${title}</strong><span class="hint">${subject}</span>
    <button class="main" name="${name}" value="${title}">插入</button></article>`,
)

/** The list from which teachers pick an experiment. */
export const experimentListPage = htmlPage(
  '仿真实验',
  `<main><div class="cards">${cards.join('')}</div></main>`,
  `onclick = ({ target: { name, value: title } }) => {
    if (!name) return
    const editUrl = location.origin + '/embedpc3/experiments/' + name
    const thumbnail = location.origin + '/embedpc3/pictures/' + name
    parent.postMessage({ InsertExperiment: { title, thumbnail, editUrl, displayUrl: editUrl } }, '*')
  }`,
)
