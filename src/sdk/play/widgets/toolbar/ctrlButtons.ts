import type { ElementModel } from '../../../model/ElementModel'

/** A button that acts on the selected elements. Element types bring their own. */
export interface CtrlButton {
  type: string
  text: string
  /** Custom buttons get the means to have the widget drawn again. */
  func?(context: { forceUpdate(): void }): void
  /** The sign in the page's icon font. */
  className: string
  /** A property of the elements. The button is active while it holds on all of them. */
  stateKey: string
  /** Turns something on that stays until the next press, such as a picker. */
  ctrlActivable: boolean
  /** For custom buttons: offered for several elements too. */
  isShowAllin?: boolean
}

export interface DefaultButton extends CtrlButton {
  /** The property that must hold on every element. */
  ctrlConfig: string
}

/** `text` is the key of the button's text. */
export const defaultButtons: readonly DefaultButton[] = [
  button('fontSize', 'font_size', 'ctrlFontSize', 'icon-ic_tool_size_normal', { ctrlActivable: true }),
  button('textForeground', 'text_foreground', 'ctrlTextForeground', 'icon-ic_fill_white', { ctrlActivable: true }),
  button('foreground', 'foreground', 'ctrlForeground', 'icon-ic_foreground_white', { ctrlActivable: true }),
  button('background', 'background', 'ctrlBackground', 'icon-ic_fill_white', { ctrlActivable: true }),
  button('toTop', 'to_top', 'ctrlToTop', 'icon-ic_totop'),
  button('doubles', 'doubles', 'ctrlDoubles', 'icon-ic_foreground_white'),
  button('copy', 'copy', 'ctrlCanClone', 'icon-ic_clone', { stateKey: 'canClone' }),
  button('delete', 'delete', 'ctrlDelete', 'icon-ic_del'),
]

function button(
  type: string,
  text: string,
  ctrlConfig: string,
  className: string,
  { stateKey = '', ctrlActivable = false } = {},
): DefaultButton {
  return { type, text: `widget:${text}`, ctrlConfig, className, stateKey, ctrlActivable }
}

/** A model may answer by a method of its own, such as "get_canClone". */
export function readElementProperty(model: ElementModel, name: string): unknown {
  try {
    const getter = (model as unknown as Record<string, unknown>)[`get_${name}`]
    return typeof getter === 'function' ? getter.call(model) : model.data.get(name)
  } catch {
    // One broken element must not take the toolbar along; it just lacks the property.
    return ''
  }
}

export function allElementsHave(models: readonly ElementModel[], name: string): boolean {
  return name !== '' && models.length > 0 && models.every((model) => readElementProperty(model, name))
}

type ModelWithButtons = ElementModel & { getCustomBtns?(selected: readonly ElementModel[]): CtrlButton[] }

/** What the element types offer; for several elements only what all of them do. */
export function mergeCustomButtons(models: readonly ModelWithButtons[]): CtrlButton[] {
  const lists = models.map((model) => {
    const buttons = model.getCustomBtns?.(models)
    return Array.isArray(buttons) ? buttons : []
  })
  if (lists.length < 2) return lists[0] ?? []
  const shortest = lists.reduce((least, list) => (list.length < least.length ? list : least))
  return shortest.filter(
    ({ type, isShowAllin = true }) => isShowAllin && lists.every((list) => list.some((each) => each.type === type)),
  )
}
