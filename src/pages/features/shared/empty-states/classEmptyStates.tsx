import { Button, Empty, EmptyImage } from '@pages/ui-kit'
import { goAddClass } from '../goAddClass'

export const NoClassEmpty = () => (
  <Empty image={EmptyImage.classEmpty} desc="暂无授课班级">
    <Button type="primary" onClick={goAddClass}>
      添加班级
    </Button>
  </Empty>
)

const nothingFound = '没有找到相应班级'

export const ClassSearchEmpty = () => <Empty image={EmptyImage.classSearchEmpty} desc={nothingFound} />

export const ClassSearchEmptySmall = ({ emptyDesc = nothingFound }: { emptyDesc?: string }) => (
  <Empty image={EmptyImage.classSearchEmpty} desc={emptyDesc} size="small" />
)
