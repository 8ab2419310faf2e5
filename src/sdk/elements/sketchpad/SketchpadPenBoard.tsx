import { useState } from 'react'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IEventService } from '../../kernel/ids/IEventService'
import { ISketchpadService } from '../../kernel/ids/ISketchpadService'
import { pictureMode } from '../../kernel/ids/IStageToolService'
import './Sketchpad.css'
import { sketchpadEvents } from './sketchpadEvents'
import { sketchpadPenPalettes } from './sketchpadPenPalettes'

const activeClass = (name: string, isActive: boolean) => (isActive ? `${name} active` : name)

/** Colours and widths of the pen. */
export function SketchpadPenBoard() {
  const sketchpadService = useService(ISketchpadService)
  const eventService = useService(IEventService)
  const { playMode } = useService(IConfigService).getUserInterface().kernel?.stage ?? {}
  const { colors, widths, boardWidth } = sketchpadPenPalettes[pictureMode(playMode) ? 'pictures' : 'lesson']

  const [choice, setChoice] = useState(() => {
    const pen = sketchpadService.getSketchpadData('penStyle')
    return {
      color: Math.max(colors.indexOf(pen.color), 0),
      width: Math.max(
        widths.findIndex(({ strokeWidth }) => strokeWidth === pen.strokeWidth),
        0,
      ),
    }
  })

  const choose = (chosen: Partial<typeof choice>) => {
    const next = { ...choice, ...chosen }
    setChoice(next)
    const penStyle = { auto: true, color: colors[next.color], opacity: 1, strokeWidth: widths[next.width].strokeWidth }
    if (chosen.width === undefined) sketchpadEvents.penColorChange.fire(penStyle.color)
    else sketchpadEvents.penWidthChange.fire(penStyle.strokeWidth)
    sketchpadService.setSketchpadData({ penStyle })
    eventService.emit('sketchpad.set', penStyle)
  }

  return (
    <div className="orvu__color-board-wrapper">
      <div className="orvu__color-board" style={{ width: boardWidth }}>
        <div className="tabs">
          <div className="tabs-item">色板</div>
        </div>
        <div className="main">
          <div className="stroke-selector">
            {widths.map(({ dotSize, strokeWidth }, width) => (
              <button
                key={strokeWidth}
                type="button"
                className={activeClass('stroke-item', width === choice.width)}
                aria-label={`线宽 ${strokeWidth}`}
                onClick={() => choose({ width })}
              >
                <div className="circle" style={{ width: dotSize, height: dotSize }} />
              </button>
            ))}
          </div>
          <div className="color-selector">
            {colors.map((value, color) => (
              <button
                key={value}
                type="button"
                className={activeClass('color-item', color === choice.color)}
                aria-label={`颜色 ${value}`}
                style={{ background: value, border: value === '#FFFFFF' ? '1px solid #CCCCCC' : 'none' }}
                onClick={() => choose({ color })}
              />
            ))}
          </div>
        </div>
      </div>
    </div>
  )
}
