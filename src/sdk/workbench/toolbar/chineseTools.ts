import { recordStep } from '../../editing/history/recordStep'
import { dictationStageTool } from '../../elements/dictation/tool-page/dictationStageTool'
import { hanziCardStageTool } from '../../elements/hanzi-card/hanziCardStageTool'
import { pinyinCardStageTool } from '../../elements/pinyin-card/pinyinCardStageTool'
import type { ClassicalWorkElementModel } from '../../elements/poetry/page/PoemPageModel'
import { classicalWorkElementStageTool } from '../../elements/poetry/poetryStageTool'
import { poetrySkins } from '../../elements/poetry/records/poetrySkins'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import type { Tools } from './Tools'

function withPoemPage(act: (page: ClassicalWorkElementModel['ctrlElement']) => void) {
  const { elementService, modelService } = serviceAccessor
  const id = elementService.getPageLevelElement()
  const page = id ? modelService.getModelSync<ClassicalWorkElementModel>(id)?.ctrlElement : undefined
  if (page?.getElementType() === 'ClassicalWorkElement') act(page)
}

export const chineseTools: Tools = {
  汉字卡: () => hanziCardStageTool.onClick!(),
  拼音卡: () => pinyinCardStageTool.onClick!(),
  听写: () => dictationStageTool.onClick!(),
  古诗词: () => classicalWorkElementStageTool.onClick!(),
  古诗词页: {
    编辑文字: () => withPoemPage((page) => page.changeEditStatus(true)),
    完成编辑: () => withPoemPage((page) => page.changeEditStatus(false)),
    换皮肤: () =>
      withPoemPage((page) =>
        recordStep(() => page.updatePoetryTheme((page.getBackgroundIndex() + 1) % poetrySkins.length)),
      ),
  },
}
