import { useState } from 'react'
import { useService } from '../../../kernel/di/useService'
import { IStageToolService } from '../../../kernel/ids/IStageToolService'
import { shapePresetOrder } from '../presets/shapePresets'
import { drawNewShape } from './drawNewShape'
import { PresetIcon } from './PresetIcon'
import './ShapeSelector.css'

const offeredShapes = shapePresetOrder.slice(0, 15)

/** The shapes that can be drawn while a courseware is played. */
export function ShapeSelector({ setVisibility }: { setVisibility(isVisible: boolean): void }) {
  const stageToolService = useService(IStageToolService)
  const [activeIndex, setActiveIndex] = useState(-1)

  const pick = (index: number) => {
    setActiveIndex(index)
    stageToolService.triggerShapeSelectorClick()
    drawNewShape(offeredShapes[index])
    setVisibility(false)
  }
  return (
    <div className="shapeSelector">
      {offeredShapes.map((name, index) => (
        <button
          key={name}
          type="button"
          className={`shapeSelector-item ${index === activeIndex ? 'active shapeSelector-item-active' : ''}`}
          aria-label={name}
          onClick={() => pick(index)}
        >
          <PresetIcon name={name} />
        </button>
      ))}
    </div>
  )
}
