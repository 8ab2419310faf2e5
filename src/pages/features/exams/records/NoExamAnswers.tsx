import { Empty, EmptyImage } from '@pages/ui-kit'

/** The answers are asked for again and again, so a failure needs no button. */
export const NoExamAnswers = ({ hasFailed }: { hasFailed: boolean }) =>
  hasFailed ? (
    <Empty image={EmptyImage.networkError} desc="答题情况加载失败，正在重试" />
  ) : (
    <Empty image={EmptyImage.fileEmpty} desc="暂无答题情况" />
  )
