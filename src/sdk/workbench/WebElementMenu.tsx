import { recordStep } from '../editing/history/recordStep'
import { dictationStageTool } from '../elements/dictation/tool-page/dictationStageTool'
import { noBookExperimentStageTool } from '../elements/no-book-experiment/noBookExperimentStageTool'
import { onlineActivityCreator } from '../elements/online-activity/onlineActivityCreator'
import { physicalGraphCreator } from '../elements/physical-graph/physicalGraphCreator'
import { questionCardStageTool } from '../elements/question-card/bank/questionCardStageTool'
import { teachingDrawingBoardCardStageTool } from '../elements/teaching-drawing-board/teachingDrawingBoardCardStageTool'
import { webPresentationCard2Creator } from '../elements/web-presentation-card/webPresentationCard2Creator'
import { serviceAccessor } from '../kernel/di/serviceAccessor'
import type { SaveRecord } from '../model/SaveRecord'

async function insert(creating: Promise<SaveRecord>) {
  const element = await creating
  recordStep(() => void serviceAccessor.slideService.addElements([element]))
}

const address = (path: string) => location.origin + path

/** Four open the page on which the teacher picks the content; the others come from hosts, so here are samples. */
const webElements: Record<string, () => void> = {
  仿真实验: () => noBookExperimentStageTool.onClick!(),
  数学画板: () => teachingDrawingBoardCardStageTool.onClick!(),
  听写: () => dictationStageTool.onClick!(),
  题库: () => questionCardStageTool.onClick!(),
  物理线图: () =>
    void insert(
      physicalGraphCreator({
        editUrl: address('/extensions/physical-map/preparing?lines=60,260 240,60 420,260 60,260'),
        displayUrl: address('/extensions/physical-map/preparing?view=1&lines=60,260 240,60 420,260 60,260'),
        thumbUrl: address('/embedpc3/drawing?lines=60,260 240,60 420,260 60,260'),
      }),
    ),
  在线活动: () => void insert(onlineActivityCreator({ id: 'fruits', name: '哪一个是水果？', key: 'choice' })),
  网页应用: () =>
    void insert(
      webPresentationCard2Creator({
        title: '斜面上的小球',
        buttonContent: '打开应用',
        tag: 'dravo-capsule',
        editingUrl: address('/embedpc3/experiments/slope'),
        displayUrl: address('/embedpc3/experiments/slope'),
        thumbnailUrl: address('/embedpc3/pictures/slope'),
        layoutSize: { width: 300, height: 240 },
      }),
    ),
}

export function WebElementMenu() {
  return (
    <select aria-label="插入网页元素" value="" onChange={({ target }) => webElements[target.value]()}>
      <option value="">插入网页元素</option>
      {Object.keys(webElements).map((name) => (
        <option key={name}>{name}</option>
      ))}
    </select>
  )
}
