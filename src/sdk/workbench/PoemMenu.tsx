import { recordStep } from '../editing/history/recordStep'
import type { ClassicalWorkElementModel } from '../elements/poetry/page/PoemPageModel'
import { poetrySkins } from '../elements/poetry/records/poetrySkins'
import { serviceAccessor } from '../kernel/di/serviceAccessor'

function withPoemPage(act: (page: ClassicalWorkElementModel['ctrlElement']) => void) {
  const { elementService, modelService } = serviceAccessor
  const id = elementService.getPageLevelElement()
  const page = id ? modelService.getModelSync<ClassicalWorkElementModel>(id)?.ctrlElement : undefined
  if (page?.getElementType() === 'ClassicalWorkElement') act(page)
}

const entries: Record<string, () => void> = {
  编辑文字: () => withPoemPage((page) => page.changeEditStatus(true)),
  完成编辑: () => withPoemPage((page) => page.changeEditStatus(false)),
  换皮肤: () =>
    withPoemPage((page) =>
      recordStep(() => page.updatePoetryTheme((page.getBackgroundIndex() + 1) % poetrySkins.length)),
    ),
}

/** What a host's buttons do with a page about a poem. */
export function PoemMenu() {
  return (
    <select aria-label="古诗词页" value="" onChange={({ target }) => entries[target.value]()}>
      <option value="">古诗词页</option>
      {Object.keys(entries).map((name) => (
        <option key={name}>{name}</option>
      ))}
    </select>
  )
}
