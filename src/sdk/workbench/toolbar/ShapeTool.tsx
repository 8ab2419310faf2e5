import { Button, Popover } from 'antd'
import { useState } from 'react'
import { PresetIcon } from '../../elements/shape/drawing/PresetIcon'
import { shapePresetOrder } from '../../elements/shape/presets/shapePresets'
import { sdkIcons } from '../../icons/sdkIcons'
import { host } from '../host'
import { ToolButton } from './ToolButton'

type ShapeApi = ReturnType<typeof host>['editor']['element']['Shape']

/** By the names of the presets, without those of the groups before. */
const groups: Record<string, string[]> = {
  线条: ['Line', 'DottedLine', 'LineArrowEnd', 'LineArrowStartEnd'],
  箭头: ['ArrowEnd', 'ArrowStartEnd', 'ArrowSwallow', 'CurveArrow', 'RotationArrow'],
  标注与标志: ['RectangleMark', 'CircleBubble', 'RectangleBubble', 'Bubble', 'Scroll', 'Banner', 'Medal', 'Flag'],
}
const listed = Object.values(groups).flat()
const { 线条, ...others } = groups
const shownGroups = Object.entries({
  线条,
  基本形状: shapePresetOrder.filter((name) => !listed.includes(name)),
  ...others,
})

const freeShapes: Record<string, Parameters<ShapeApi['createCustomShape']>[0]> = {
  任意形状: { shapeType: 'shape' },
  曲线: { shapeType: 'curve' },
  箭头曲线: { shapeType: 'curve', arrow: 'tail' },
}

/** Every shape is drawn on the slide once it was picked. */
export function ShapeTool() {
  const [isOpen, setOpen] = useState(false)
  const draw = (start: (shapes: ShapeApi) => void) => () => {
    setOpen(false)
    start(host().editor.element.Shape)
  }
  return (
    <Popover
      trigger="click"
      placement="bottom"
      open={isOpen}
      onOpenChange={setOpen}
      content={
        <div className="workbench-shapes">
          {shownGroups.map(([caption, names]) => (
            <section key={caption} aria-label={caption}>
              <h2>{caption}</h2>
              {names.map((name) => (
                <button
                  key={name}
                  type="button"
                  aria-label={name}
                  onClick={draw((shapes) => shapes.add({ type: shapePresetOrder.indexOf(name) }))}
                >
                  <PresetIcon name={name} />
                </button>
              ))}
            </section>
          ))}
          <section aria-label="自由绘制">
            <h2>自由绘制</h2>
            {Object.entries(freeShapes).map(([name, options]) => (
              <Button key={name} onClick={draw((shapes) => shapes.createCustomShape(options))}>
                {name}
              </Button>
            ))}
          </section>
        </div>
      }
    >
      <ToolButton name="形状" icon={sdkIcons.toolbar.shape} />
    </Popover>
  )
}
