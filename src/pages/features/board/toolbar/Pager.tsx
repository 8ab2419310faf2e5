import { GlobalStore } from '@pages/stores/global'
import { DragArea } from '@pages/window-system'
import { getBoardController, type PageChange } from '../controller'
import { PagerControl } from './PagerControl'

const maxPage = 10

const pagerOf = (state = GlobalStore.get()) => state.getCurrentBoardConfig()?.pager ?? { page: 0, total: 0 }

function changePage({ page, total = pagerOf().total }: PageChange) {
  if (page < 1 || page > total || total > maxPage) return
  try {
    getBoardController().changePage({ page, total })
  } catch {
    // The pager shows the store: without a change the teacher still sees the right page.
  }
}

/** Every click goes on from where the one before has led, also when they come faster than the pager is drawn. */
const turn = (pages: number) => changePage({ page: pagerOf().page + pages })
const addPage = () => changePage({ page: pagerOf().total + 1, total: pagerOf().total + 1 })

export function Pager() {
  const { page, total } = GlobalStore(pagerOf)
  return (
    <DragArea dragWay="css">
      <PagerControl
        current={page}
        count={total}
        maxPage={maxPage}
        handlePrev={() => turn(-1)}
        handleNext={() => turn(1)}
        handlePlus={addPage}
      />
    </DragArea>
  )
}
