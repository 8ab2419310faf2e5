import { SyntheticEventType, type SyntheticEvent } from '../ids/IDOMEventListener'
import type { DomEventPlugin } from './plugins'

const plugins: DomEventPlugin[] = []
const syntheticTypes = new Set<string>(Object.values(SyntheticEventType))

/** The plugins of the page, in the order in which they are asked. */
export const domEventPlugins = {
  register(...added: DomEventPlugin[]) {
    for (const plugin of added) if (!plugins.some(({ name }) => name === plugin.name)) plugins.push(plugin)
  },

  /** The native types that an event of this type may come from. */
  getNativeEvent(type: string): string[] {
    const sources = plugins.flatMap(({ eventTypes }) =>
      eventTypes.flatMap(({ synthetic, native }) => (synthetic === type ? native : [])),
    )
    if (sources.length > 0) return [...new Set(sources)]
    if (syntheticTypes.has(type)) throw new Error(`合成事件：${type} 无法被抽取出对应的原生事件`)
    return [type]
  },

  extractEvents(nativeType: string, event: Event): SyntheticEvent[] {
    return plugins
      .filter(({ eventTypes }) => eventTypes.some(({ native }) => native.includes(nativeType)))
      .flatMap((plugin) => plugin.extractEvents(nativeType, event) ?? [])
  },
}
