import {
  memo,
  useInsertionEffect,
  useLayoutEffect,
  useMemo,
  useReducer,
  useRef,
  useState,
  type ComponentType,
  type ReactNode,
} from 'react'
import type { BaseModel } from '../../model/BaseModel'
import type { IDisposable } from '../base/Disposable'
import { Emitter } from '../base/Emitter'
import type { SaveRecord } from '../base/SaveRecord'
import { useService } from '../di/useService'
import type { ModelView } from '../ids/ComponentDescriptor'
import { IComponentService } from '../ids/IComponentService'
import { IInitDataService } from '../ids/IInitDataService'
import { IModelService } from '../ids/IModelService'
import { ContainerLoadedContext, ContainerPureContext, type ContainerLoading } from './containerContexts'
import { updateBatcher } from './updateBatcher'

/** How long a view that doesn't report itself may take to be drawn. */
const LOADED_AFTER_MS = 50

// Only the parent knows the type of its models and what its slots take.
/* oxlint-disable typescript/no-explicit-any */

/** What a parent puts around each of its models. `cmp` is the parent's `elementSlotHOC`. */
interface InnerHocProps {
  model: any
  id: string
  cmp?: ComponentType<any>
  isHidden?: boolean
  children?: ReactNode
}

export interface ContainerProps {
  /** The model's id. Give each model a container of its own, keyed by it. */
  id: string
  type?: string
  initData?: SaveRecord
  /** For thumbnails and previews. */
  isPure?: boolean
  /** It keeps its place and stays mounted. */
  isHidden?: boolean
  onLoaded?(id: string): void
  innerHOC?: ComponentType<InnerHocProps>
  elementSlotHOC?: ComponentType<any>
  /** Changed only to have the container drawn again. */
  forceUpdateProp?: unknown
}
/* oxlint-enable typescript/no-explicit-any */

interface Content {
  model?: BaseModel
  Renderer?: ModelView
}

const Nothing: ModelView = () => null

/** Finds the model, or makes it from its init data, and the view of its type. */
function useContent({ id, type, initData, isPure }: ContainerProps): Content {
  const components = useService(IComponentService)
  const models = useService(IModelService)
  const initDataService = useService(IInitDataService)

  const findContent = (): Content => {
    const present = models.isModelExist(id) ? models.getModelSync<BaseModel>(id) : undefined
    const hasFields = initData && Object.keys(initData).length > 0
    const data = (hasFields ? initData : initDataService.get(id)) ?? initData
    if (!present && !data) return {}
    const knownType: string | undefined = type ?? present?.data.get('_type') ?? data?._type
    if (!knownType) return {}

    const descriptor = components.getComponentSync(knownType) ?? components.getDefaultComponent()
    const { renderer, pureRenderer } = descriptor ?? {}
    return {
      model: present ?? models.getModelSync<BaseModel>(id, knownType, data),
      Renderer: !isPure ? renderer : pureRenderer === undefined ? Nothing : pureRenderer || renderer,
    }
  }
  const [content, setContent] = useState(findContent)

  const isWaiting = !content.model
  useLayoutEffect(() => {
    // The slide may still be being parsed.
    if (isWaiting) initDataService.onDataUpdate(id, () => setContent(findContent))
    // Which model a container shows is settled when it mounts.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [])
  return content
}

let mountedNow: Emitter | undefined

/** Containers that are mounted together share a timer. A slide of hundreds would otherwise hold up the page with theirs. */
function onceDrawn(listener: () => void): IDisposable {
  if (!mountedNow) {
    const mounted = new Emitter()
    mountedNow = mounted
    queueMicrotask(() => (mountedNow = undefined))
    setTimeout(() => mounted.fire(), LOADED_AFTER_MS)
  }
  return mountedNow.event(listener)
}

/** Says that the container is loaded, unless a view inside it has taken that over. */
function useLoading({ id, onLoaded }: ContainerProps, isReady: boolean): ContainerLoading {
  const latest = useRef(onLoaded)
  useInsertionEffect(() => {
    latest.current = onLoaded
  })
  const isCustomizeLoad = useRef(false)
  useLayoutEffect(() => {
    if (!isReady) return undefined
    const drawn = onceDrawn(() => {
      if (!isCustomizeLoad.current) latest.current?.(id)
    })
    return () => drawn.dispose()
  }, [id, isReady])

  return useMemo(
    () => ({
      getLoaded() {
        isCustomizeLoad.current = true
        return (loadedId) => latest.current?.(loadedId)
      },
    }),
    [],
  )
}

const pure = { isPure: true }
const complete = { isPure: false }

function ElementContainer(props: ContainerProps) {
  const { id, isPure, isHidden, innerHOC: Wrapper, elementSlotHOC } = props
  const [, redraw] = useReducer((count: number) => count + 1, 0)
  const { model, Renderer } = useContent(props)
  const loading = useLoading(props, Boolean(Renderer))

  // Before any layout effect, since views change their models in theirs.
  useInsertionEffect(() => {
    const subscription = model?.data.onStateChange(() => updateBatcher.push(redraw))
    return () => subscription?.dispose()
  }, [model])

  if (!model || !Renderer) {
    const missing = [!Renderer && 'render', !model && 'model'].filter(Boolean)
    return <p>{['containerHOC: loading!!! for', ...missing].join('\n')}</p>
  }
  const view = <Renderer model={model} />
  return (
    <ContainerLoadedContext.Provider value={loading}>
      <ContainerPureContext.Provider value={isPure ? pure : complete}>
        {Wrapper ? (
          <Wrapper model={model} cmp={elementSlotHOC} id={id} isHidden={isHidden}>
            {view}
          </Wrapper>
        ) : (
          view
        )}
      </ContainerPureContext.Provider>
    </ContainerLoadedContext.Provider>
  )
}

/** Draws one model by the view of its type, and again when the model's state changes. */
export const containerHOC = memo(ElementContainer)
