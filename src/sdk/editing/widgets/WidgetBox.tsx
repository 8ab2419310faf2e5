import type { ComponentProps, ComponentType } from 'react'
import type { Rect } from '../../kernel/base/PositionInfo'
import { widgetBoxConstants } from '../../kernel/constants/widgetBox'
import './widgets.css'

const { borderWidth } = widgetBoxConstants

type WidgetBoxProps = Omit<ComponentProps<'div'>, keyof Rect> & Rect & { rotation: number; visible: boolean }

/** A box around something, in page pixels, its border centred on the edge. Hidden, it stays mounted. */
export function WidgetBox({ x, y, width, height, rotation, visible, style, ...box }: WidgetBoxProps) {
  return (
    <div
      {...box}
      className="orvu-widget-box"
      style={{
        width: width + borderWidth,
        height: height + borderWidth,
        transform: `translate(${x - borderWidth / 2}px, ${y - borderWidth / 2}px) translateZ(0px) rotate(${rotation}deg)`,
        opacity: visible ? 1 : 0,
        ...style,
      }}
    />
  )
}

/** For views that keep their state while they are hidden. A slot hands on their properties as `props`. */
export function withVisibilityControl<Props extends { visible: boolean }>(View: ComponentType<Props>) {
  return function VisibilityWrap({ props }: { props: Props }) {
    return (
      <div className="orvu-widget-visibility" style={{ opacity: props.visible ? 1 : 0 }}>
        <View {...props} />
      </div>
    )
  }
}
