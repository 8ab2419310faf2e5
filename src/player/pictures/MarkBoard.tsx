import { orvuDepsContainer } from '@sdk/kernel/di/container'
import { ICommandService } from '@sdk/kernel/ids/ICommandService'

const marks = [
  { text: '优秀', color: '#f53f3f' },
  { text: '良好', color: '#ff7d00' },
  { text: '加油', color: '#165dff' },
  { text: '已阅', color: '#00b42a' },
]

/** A round stamp. */
function pictureOf({ text, color }: (typeof marks)[number]) {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 180 180">
    <g transform="rotate(-12 90 90)" fill="none" stroke="${color}">
      <circle cx="90" cy="90" r="82" fill="#fffc" stroke-width="8"/><circle cx="90" cy="90" r="70" stroke-width="3"/>
      <text x="90" y="108" fill="${color}" stroke="none" font-size="52" font-weight="bold" font-family="sans-serif" text-anchor="middle">${text}</text>
    </g></svg>`
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}

/** Marks for the picture on show, which takes one at a time. */
export function MarkBoard({ setVisibility }: { setVisibility(isVisible: boolean): void }) {
  const mark = (source: string) => {
    orvuDepsContainer.get(ICommandService).executeCommand('insertTag', source)
    setVisibility(false)
  }
  return (
    <div className="player-marks">
      {marks.map((one) => (
        <button key={one.text} type="button" aria-label={one.text} onClick={() => mark(pictureOf(one))}>
          <img src={pictureOf(one)} alt="" />
        </button>
      ))}
      <button type="button" onClick={() => mark('')}>
        无
      </button>
    </div>
  )
}
