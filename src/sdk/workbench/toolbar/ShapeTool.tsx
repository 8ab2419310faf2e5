import { Button } from 'antd'
import { PresetIcon } from '../../elements/shape/drawing/PresetIcon'
import { shapePresetOrder } from '../../elements/shape/presets/shapePresets'
import { sdkIcons } from '../../icons/sdkIcons'
import { host } from '../host'
import { ToolPanel } from './ToolButton'

type ShapeApi = ReturnType<typeof host>['editor']['element']['Shape']

/** By the names of the presets. */
const groups: Record<string, Record<string, string>> = {
  线条: { Line: '直线', DottedLine: '虚线', LineArrowEnd: '箭头线', LineArrowStartEnd: '双向箭头线' },
  基本形状: {
    Rectangle: '长方形',
    RoundRectangle: '圆角长方形',
    Circle: '圆形',
    Fan: '扇形',
    Triangle: '三角形',
    RightTriangle: '直角三角形',
    Rhomboid: '平行四边形',
    Rhombus: '菱形',
    Trapezoid: '梯形',
    Polygon: '五边形',
    Star: '五角星',
    Heart: '心形',
    CurveRectangle: '单圆角长方形',
    SumUp: '十字形',
    RectBracket: '方括号',
    Thunder: '闪电',
    Fire: '火焰',
    Moon: '月亮',
    Sun: '太阳',
    Cloud: '云朵',
    SmilingFace: '笑脸',
    Bomb: '爆炸形',
  },
  箭头: {
    ArrowEnd: '箭头',
    ArrowStartEnd: '双向箭头',
    ArrowSwallow: '燕尾箭头',
    CurveArrow: '弯箭头',
    RotationArrow: '旋转箭头',
  },
  标注与标志: {
    RectangleMark: '引线标注',
    CircleBubble: '圆形对话框',
    RectangleBubble: '方形对话框',
    Bubble: '思考气泡',
    Scroll: '卷轴',
    Banner: '横幅',
    Medal: '奖章',
    Flag: '旗帜',
  },
}

const freeShapes: Record<string, Parameters<ShapeApi['createCustomShape']>[0]> = {
  任意形状: { shapeType: 'shape' },
  曲线: { shapeType: 'curve' },
  箭头曲线: { shapeType: 'curve', arrow: 'tail' },
}

/** Every shape is drawn on the slide once it was picked. */
export function ShapeTool() {
  const panel = (close: () => void) => {
    const draw = (start: (shapes: ShapeApi) => void) => () => {
      close()
      start(host().editor.element.Shape)
    }
    return (
      <div className="workbench-shapes">
        {Object.entries(groups).map(([caption, names]) => (
          <section key={caption} aria-label={caption}>
            <h2>{caption}</h2>
            {Object.entries(names).map(([preset, name]) => (
              <button
                key={preset}
                type="button"
                title={name}
                aria-label={name}
                onClick={draw((shapes) => shapes.add({ type: shapePresetOrder.indexOf(preset) }))}
              >
                <PresetIcon name={preset} />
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
    )
  }
  return <ToolPanel name="形状" icon={sdkIcons.toolbar.shape} panel={panel} />
}
