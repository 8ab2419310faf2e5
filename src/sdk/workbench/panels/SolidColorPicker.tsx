import { ColorPicker, type ColorPickerProps } from 'antd'
import tinycolor from 'tinycolor2'
import { colorPresets } from './colorPresets'

interface SolidColorPickerProps extends Pick<ColorPickerProps, 'showText'> {
  /** Older coursewares may have one that is see-through. */
  value?: string
  /** Gets "#rrggbb" when a colour has been picked. */
  onPick(color: string): void
}

/** For what nothing shines through, such as the background of a slide. */
export function SolidColorPicker({ value, onPick, ...look }: SolidColorPickerProps) {
  const color = tinycolor(value)
  const isSolid = color.isValid() && color.getAlpha() > 0
  return (
    <ColorPicker
      {...look}
      // Nothing picked counts as a colour that is see-through.
      disabledAlpha={isSolid}
      presets={colorPresets}
      value={isSolid ? color.toHexString() : null}
      onChangeComplete={(picked) => onPick(tinycolor(picked.toRgbString()).toHexString())}
    />
  )
}
