import { Select } from 'antd'
import { useEffect } from 'react'
import { useService } from '../../kernel/di/useService'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import {
  PropertyPanelRefresh,
  PropertyPanelTarget,
  type PropertyPanelEntry,
} from '../../kernel/ids/IPropertyPanelProvider'
import { host, lookEvents } from '../host'
import { useShown } from '../useRedrawOn'
import { categoryNames, nameOfEffect } from './animationNames'
import { AnimationOrder } from './AnimationOrder'
import { AnimationSettings } from './AnimationSettings'
import { animationOf, chooseEffect, drawPath, needsPath, removeEffect } from './editAnimations'

const categories = Object.keys(categoryNames) as (keyof typeof categoryNames)[]

/** The numbers on the slide show while the panel is open. Each preview shows them at its end, which may come later. */
export function useNumberMarks(isPanelOpen: boolean) {
  const { animation } = useService(IAnimationService)
  useEffect(() => {
    const show = () => animation.switchAnimationNumberMark(isPanelOpen)
    show()
    const subscription = animation.onAnimationPreviewingChange((isPreviewing) => isPreviewing || show())
    return () => subscription.dispose()
  }, [animation, isPanelOpen])
}

function AnimationPanel() {
  const service = useService(IAnimationService)
  const history = useService(IHistoryService)
  const { ids, chosen, active } = useShown(
    () => {
      const selected = host().stage.getActElements()
      const [first = ''] = selected
      return {
        ids: selected,
        chosen: categories.map((category) => structuredClone(animationOf(first, category))),
        active: [...service.animation.getActAnimations()],
      }
    },
    ...lookEvents,
    history.onSlideActionChange,
    service.onAnimationCollectionChange,
    service.animation.onActAnimationsChange,
  )
  if (ids.length === 0) return null
  const choose = (category: string, type: string) => {
    if (!type) removeEffect(ids, category)
    else if (needsPath(type)) drawPath(ids, category, type)
    else chooseEffect(ids, category, type)
  }
  const shown = chosen.find((animation) => animation && active.includes(animation.id)) ?? chosen.find(Boolean)
  return (
    <>
      {categories.map((category, index) => (
        <div key={category} role="group" aria-label={categoryNames[category]} className="workbench-field">
          {categoryNames[category]}
          <Select
            className="workbench-list"
            value={chosen[index]?.type ?? ''}
            options={[
              { value: '', label: '无' },
              ...host()
                .animation.getElementAnimationList()
                [category].map(({ key }) => ({ value: key, label: nameOfEffect(key) })),
            ]}
            onChange={(type: string) => choose(category, type)}
          />
        </div>
      ))}
      {shown && (
        <section className="workbench-part">
          <h2>
            {categoryNames[shown.category ?? 'Emphasis']}：{nameOfEffect(shown.type)}
          </h2>
          <AnimationSettings elementIds={ids} animation={shown} />
        </section>
      )}
      <section className="workbench-part">
        <h2>本页顺序</h2>
        <AnimationOrder />
      </section>
    </>
  )
}

export const animationPanel: PropertyPanelEntry = {
  key: 'AnimationPropertyPanel',
  name: '动画',
  category: PropertyPanelTarget.Element,
  level: PropertyPanelRefresh.All,
  component: AnimationPanel,
}
