import { Button, ColorPicker, Select } from 'antd'
import { isMatch } from 'lodash-es'
import type { MouseEvent, ReactNode } from 'react'
import { colorPresets } from './colorPresets'
import { NumberField } from './NumberField'

/** Of an element, by the names that the host interface has for them. */
export type Properties = Record<string, unknown>

export interface Formats {
  /** What all selected elements have in common. */
  values: Properties
  change(properties: Properties): void
}

/** Shows one format and changes it. Nothing where there is no such format. */
export type Control = (formats: Formats) => ReactNode

export const when =
  (isShown: (values: Properties) => boolean, control: Control): Control =>
  (formats) =>
    isShown(formats.values) && control(formats)

/** The focus stays with the text that is being edited. */
const keepFocus = (event: MouseEvent) => event.preventDefault()

interface Choice {
  name: string
  picture: ReactNode
  format: Properties
  /** What another press brings back. */
  otherwise?: Properties
}

export const choices =
  (options: readonly Choice[]): Control =>
  ({ values, change }) => (
    <div className="workbench-choices">
      {options.map(({ name, picture, format, otherwise = format }) => {
        const isChosen = isMatch(values, format)
        return (
          <Button
            key={name}
            type="text"
            title={name}
            aria-label={name}
            aria-pressed={isChosen}
            icon={picture}
            onMouseDown={keepFocus}
            onClick={() => change(isChosen ? otherwise : format)}
          />
        )
      })}
    </div>
  )

export const color =
  (key: string, { canBeClear = false } = {}): Control =>
  ({ values, change }) => (
    <ColorPicker
      value={(values[key] as string | undefined) ?? null}
      presets={colorPresets}
      allowClear={canBeClear}
      onChangeComplete={(chosen) => change({ [key]: chosen.toRgbString() })}
    />
  )

export const list =
  (key: string, options: { value: unknown; label: ReactNode }[]): Control =>
  ({ values, change }) => (
    <Select
      className="workbench-list"
      value={values[key] ?? undefined}
      options={options}
      onChange={(value) => change({ [key]: value })}
    />
  )

interface NumberLook {
  min: number
  max: number
  /** How many of the shown units make one of the format's own. */
  scale?: number
  suffix?: string
}

export const number =
  (key: string, { scale = 1, ...look }: NumberLook): Control =>
  ({ values, change }) => {
    const value = values[key] as number | null | undefined
    return (
      <NumberField
        {...look}
        precision={0}
        value={typeof value === 'number' ? value * scale : null}
        onChange={(shown) => change({ [key]: shown / scale })}
      />
    )
  }
