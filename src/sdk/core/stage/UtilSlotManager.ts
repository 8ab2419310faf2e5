import type { SlotComponent, UtilSlot, UtilSlotEntry, UtilSlotHandle, UtilSlots } from '../../kernel/ids/slots'
import type { ModelData } from '../../model/ModelData'

/** Views that services mount for a while, kept in the field `utilSlot` of the stage or a slide. */
export class UtilSlotManager {
  constructor(private data: ModelData) {}

  addUtilSlot(component: SlotComponent, props: object = {}, type = 'default'): UtilSlotHandle {
    const key = String(Math.random())
    const { componentPool, components } = this.slots
    this.store({
      componentPool: { ...componentPool, [key]: component },
      components: [...components, { componentName: key, props, type, update: 1 }],
    })
    return { update: (newProps) => this.updateSlot(key, newProps), remove: () => this.removeSlot(key) }
  }

  getSlots(): UtilSlot[] {
    const { componentPool, components } = this.slots
    return components.map(({ componentName, ...entry }) => ({
      ...entry,
      key: JSON.stringify(componentName),
      component: componentPool[componentName],
    }))
  }

  private updateSlot(key: string, props: object) {
    const { componentPool, components } = this.slots
    const isOwn = ({ componentName }: UtilSlotEntry) => componentName === key
    if (!components.some(isOwn)) throw new Error('cant find component')
    this.store({
      componentPool,
      components: components.map((entry) => (isOwn(entry) ? { ...entry, props, update: entry.update + 1 } : entry)),
    })
  }

  private removeSlot(key: string) {
    const { [key]: _removed, ...componentPool } = this.slots.componentPool
    this.store({
      componentPool,
      components: this.slots.components.filter(({ componentName }) => componentName !== key),
    })
  }

  private get slots(): UtilSlots {
    return this.data.getIn('utilSlot')
  }

  private store(slots: UtilSlots) {
    this.data.set('utilSlot', slots, { UNSAFE_STATE_REVERSIBLE: false })
  }
}

export function noUtilSlots(): UtilSlots {
  return { componentPool: {}, components: [] }
}
