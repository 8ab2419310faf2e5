import type { ComponentType } from 'react'

export interface WidgetContext {
  /** The elements being handled. */
  selectElementIds: string[]
  /** The element that the widget is for. */
  targetElementId: string
  /** Shows every widget again. */
  showWidget(): void
  /** Hides every widget but those of the given keys. */
  hideWidget(keysToKeep: string[]): void
}

export interface WidgetUpdateContext {
  selectElementIds: string[]
  isElementResizing: boolean
  targetElementId: string
}

/** A view hands this to its controller. */
export interface WidgetViewContext<State extends object = object> {
  /** Merges the fields into the view's state and draws it again. */
  updateViewState(state: Partial<State>): void
  getViewState(): State
}

export interface WidgetController {
  /** Unique among all widgets of the stage. */
  widgetKey: string
  updateController?(context: WidgetUpdateContext): void
  /** Called during the view's first render. */
  initialize(context: WidgetViewContext): void
  /** Called when the view is removed. */
  dispose(): void
}

export interface WidgetViewProps<Controller extends WidgetController = WidgetController> {
  visible: boolean
  controller: Controller
}

type ControllerCreator = (context: WidgetContext) => WidgetController

/** One kind of widget that shows over selected elements. */
export interface WidgetConfig {
  id: symbol
  canAttach(context: WidgetContext): boolean
  canDetach(context: WidgetUpdateContext): boolean
  // Each kind's view knows its own controller, so the table can't name it.
  view: ComponentType<WidgetViewProps<any>>
  controllers: { playControllerCreator: ControllerCreator; editControllerCreator: ControllerCreator }
}

/** A widget on the stage. Selection boxes have no controller. */
export interface WidgetRecord {
  updateWidgetProps(props: object): void
  removeWidget(): void
  visible: boolean
  controller?: WidgetController
}
