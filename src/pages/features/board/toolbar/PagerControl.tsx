import { joinClasses } from '@pages/ui-kit'
import { Icon } from './Icon'
import styles from './PagerControl.module.css'
import tools from './BoardToolbar.module.css'

interface PagerControlProps {
  /** Counts from 1. */
  current?: number
  count?: number
  maxPage?: number
  handlePrev(): void
  handleNext(): void
  /** Adds a page. */
  handlePlus(): void
  handleNumber?(): void
}

/** Turns pages; behind the last one it adds another. */
export function PagerControl(props: PagerControlProps) {
  const { current = 0, count = 0, maxPage = 99, handlePrev, handleNext, handlePlus, handleNumber } = props
  const isLast = current >= count
  const isFull = count >= maxPage
  const button = joinClasses(tools.tool, 'noDrag')
  return (
    <div className={styles.pager}>
      <button className={button} disabled={current <= 1} onClick={handlePrev}>
        <Icon name="previous" />
        上一页
      </button>
      <button className={joinClasses(styles.number, 'noDrag')} onClick={handleNumber}>
        <b>{`${current}\u00a0/\u00a0${count}`}</b>
        页码
      </button>
      {isLast && !isFull ? (
        <button className={button} onClick={handlePlus}>
          <Icon name="add" />
          加页
        </button>
      ) : (
        <button className={button} disabled={isLast} onClick={handleNext}>
          <Icon name="next" />
          下一页
        </button>
      )}
    </div>
  )
}
