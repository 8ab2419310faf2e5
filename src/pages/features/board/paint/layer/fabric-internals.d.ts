/*
 * Adds internals of the library to its types, so that the paint layer can call and override them;
 * nothing here exists at run time. The import makes this a module, and so the block below extends
 * the library's types instead of declaring a module anew. A wrong name compiles and fails only
 * when used.
 */
import 'fabric/fabric-impl'

/** Members of the canvas library that the paint layer builds on and that its types leave out. */
declare module 'fabric/fabric-impl' {
  interface StaticCanvas {
    lowerCanvasEl: HTMLCanvasElement
    contextContainer: CanvasRenderingContext2D
    interactive: boolean
    getRetinaScaling(): number
    getCenterPoint(): Point
  }
  interface Canvas {
    upperCanvasEl: HTMLCanvasElement
    contextTop: CanvasRenderingContext2D
    wrapperEl: HTMLDivElement
    viewportTransform: number[]
    _currentTransform: { target: Object } | null
    _initEventListeners(): void
    _chooseObjectsToRender(): Object[]
    __onMouseDown(event: Event): void
    __onMouseMove(event: Event): void
    __onMouseUp(event: Event): void
  }
  interface IUtil {
    addTransformToObject(object: Object, transform: number[]): void
    calcRotateMatrix(options: { angle: number }): number[]
  }
  interface Path {
    _setPath(path: unknown, options: object): void
  }
  interface Polyline {
    _setPositionDimensions(options: object): void
  }
  interface Object {
    ownMatrixCache?: unknown
    _renderControls(context: CanvasRenderingContext2D): void
  }
}
