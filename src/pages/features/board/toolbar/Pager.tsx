import { GlobalStore } from '@pages/stores/global'
import { DragArea } from '@pages/window-system'
import { getBoardController, type PageChange } from '../controller'
import { PagerControl } from './PagerControl'

const maxPage = 10
const none = { page: 0, total: 0 }

function changePage(change: PageChange) {
  try {
    getBoardController().changePage(change)
  } catch {
    // The pager shows the store: without a change the teacher still sees the right page.
  }
}

export function Pager() {
  const { page, total } = GlobalStore((state) => state.getCurrentBoardConfig()?.pager) ?? none
  return (
    <DragArea dragWay="css">
      <PagerControl
        current={page}
        count={total}
        maxPage={maxPage}
        handlePrev={() => changePage({ page: page - 1 })}
        handleNext={() => changePage({ page: page + 1 })}
        handlePlus={() => changePage({ page: total + 1, total: total + 1 })}
      />
    </DragArea>
  )
}
