import { isEqual } from 'lodash-es'
import { type ReactElement, type ReactNode, useState } from 'react'
import { Alert, Button, CloseIcon, joinClasses, ToolIcon } from '@pages/ui-kit'
import styles from './NoticeCarousel.module.css'
import { nextNoticePosition } from './nextNoticePosition'

interface Notice {
  id: string
  message: string
  noClosed?: boolean
}

export interface NoticeCarouselProps<Item extends Notice> {
  /** Newest first. */
  data: Item[]
  onClose: (notice: Item) => void
  renderNotice?: (notice: Item) => ReactNode
  renderIcon?: (notice: Item) => ReactElement | undefined
  className?: string
}

/** A strip that shows one notice at a time. */
export function NoticeCarousel<Item extends Notice>(props: NoticeCarouselProps<Item>) {
  const { data, onClose, renderNotice = ({ message }) => message, renderIcon, className } = props
  const nextIds = data.map(({ id }) => id)
  const [{ position, ids }, setPage] = useState({ position: 0, ids: nextIds })
  if (!isEqual(nextIds, ids)) setPage({ position: nextNoticePosition(position, ids, nextIds), ids: nextIds })

  const notice = data[position]
  if (!notice) return null
  const icon = renderIcon?.(notice)
  const [hasPrevious, hasNext] = [position > 0, position < data.length - 1]
  const turn = (by: number) => () => setPage({ position: position + by, ids })
  return (
    <Alert
      className={joinClasses(styles.notice, className)}
      closeable={false}
      showIcon={Boolean(icon)}
      icon={icon}
      message={
        <div className={styles.content}>
          <div className={styles.body}>{renderNotice(notice)}</div>
          {(hasPrevious || hasNext) && (
            <>
              <Button
                type="text"
                size="small"
                className={styles.tool}
                title="上一条"
                disabled={!hasPrevious}
                onClick={turn(-1)}
              >
                <ToolIcon name="caret-left" fontSize={16} />
              </Button>
              <Button
                type="text"
                size="small"
                className={styles.tool}
                title="下一条"
                disabled={!hasNext}
                onClick={turn(1)}
              >
                <ToolIcon name="caret-right" fontSize={16} />
              </Button>
            </>
          )}
          {!notice.noClosed && (
            <Button type="text" size="small" className={styles.tool} title="关闭" onClick={() => onClose(notice)}>
              <CloseIcon fontSize={16} />
            </Button>
          )}
        </div>
      }
    />
  )
}
