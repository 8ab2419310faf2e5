import { Button, ColorPicker, Select, Switch } from 'antd'
import { isMatch } from 'lodash-es'
import type { ReactNode } from 'react'
import { colorPresets } from './colorPresets'
import { NumberField } from './NumberField'

/** Of an element, by the names that the host interface has for them. */
export type Properties = Record<string, unknown>

export interface Formats {
  /** What all selected elements have in common. */
  values: Properties
  /** Of the selected elements. */
  ids: string[]
  /** Each type once. */
  types: string[]
  change(properties: Properties): void
  /** For what is no property: does it to the selected elements. */
  apply(action: (ids: string[]) => void): void
}

/** Shows one format and changes it. Nothing where there is no such format. */
export type Control = (formats: Formats) => ReactNode

/** One that needs no more than the values. */
type PropertyControl = (formats: Pick<Formats, 'values' | 'change'>) => ReactNode

export const when =
  (isShown: (values: Properties, types: string[]) => boolean, control: Control): Control =>
  (formats) =>
    isShown(formats.values, formats.types) && control(formats)

export const onlyOne =
  (control: Control): Control =>
  (formats) =>
    formats.ids.length === 1 && control(formats)

/** A control whose format is written in another way than the properties are. */
export const writing =
  (write: (ids: string[], properties: Properties) => void, control: Control): Control =>
  (formats) =>
    control({ ...formats, change: (properties) => formats.apply((ids) => write(ids, properties)) })

interface Choice {
  name: string
  picture: ReactNode
  format: Properties
  /** What another press brings back. */
  otherwise?: Properties
}

export const choices =
  (options: readonly Choice[]): PropertyControl =>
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
            onClick={() => change(isChosen ? otherwise : format)}
          />
        )
      })}
    </div>
  )

interface Action {
  name: string
  /** Without one, the name is written out. */
  picture?: ReactNode
  run(ids: string[]): void
}

export const actions =
  (options: readonly Action[]): Control =>
  ({ apply }) => (
    <div className="workbench-choices">
      {options.map(({ name, picture, run }) => (
        <Button
          key={name}
          type={picture ? 'text' : 'default'}
          title={name}
          aria-label={name}
          icon={picture}
          onClick={() => apply(run)}
        >
          {!picture && name}
        </Button>
      ))}
    </div>
  )

/** Looks to choose from, each shown by a sample. */
export const gallery =
  (options: readonly Choice[]): PropertyControl =>
  ({ values, change }) => (
    <div className="workbench-gallery">
      {options.map(({ name, picture, format }) => (
        <button
          key={name}
          type="button"
          title={name}
          aria-label={name}
          aria-pressed={isMatch(values, format)}
          onClick={() => change(format)}
        >
          {picture}
        </button>
      ))}
    </div>
  )

export const toggle =
  (key: string): PropertyControl =>
  ({ values, change }) => <Switch checked={Boolean(values[key])} onChange={(isOn) => change({ [key]: isOn })} />

export const color =
  (key: string, { canBeClear = false } = {}): PropertyControl =>
  ({ values, change }) => (
    <ColorPicker
      destroyOnHidden
      value={(values[key] as string | undefined) ?? null}
      presets={colorPresets}
      allowClear={canBeClear}
      onChangeComplete={(chosen) => change({ [key]: chosen.toRgbString() })}
    />
  )

export const list =
  (key: string, options: { value: unknown; label: ReactNode }[]): PropertyControl =>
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
  /** Digits after the point. */
  precision?: number
  suffix?: string
}

export const percent = { min: 0, max: 100, scale: 100, suffix: '%' }

export const number =
  (key: string, { scale = 1, ...look }: NumberLook): PropertyControl =>
  ({ values, change }) => {
    const value = values[key] as number | null | undefined
    return (
      <NumberField
        precision={0}
        {...look}
        value={typeof value === 'number' ? value * scale : null}
        onChange={(shown) => change({ [key]: shown / scale })}
      />
    )
  }
