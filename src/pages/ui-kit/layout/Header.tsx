import { NoDragArea } from '@pages/window-system'
import type { CSSProperties, HTMLAttributes, MouseEventHandler, ReactNode } from 'react'
import { ArrowLeftIcon, BackIcon } from '../icons/kitIcons'
import { joinClasses } from '../joinClasses'
import styles from './Header.module.css'

export interface HeaderProps extends HTMLAttributes<HTMLDivElement> {
  left?: ReactNode
  center?: ReactNode
  right?: ReactNode
  /** "middle" is 64 px high, anything else 80. */
  size?: 'middle' | 'large'
  height?: CSSProperties['height']
  showBorder?: boolean
}

function HeaderRow({
  left,
  center,
  right,
  size = 'middle',
  height,
  showBorder,
  className,
  style,
  ...props
}: HeaderProps) {
  return (
    <div
      {...props}
      className={joinClasses(styles.header, showBorder && styles.border, className)}
      style={{ ...style, height: height ?? style?.height ?? (size === 'middle' ? 64 : 80) }}
    >
      <div className={styles.left}>{left}</div>
      {center && <div>{center}</div>}
      <div className={styles.right}>{right}</div>
    </div>
  )
}

interface TitleProps {
  title?: ReactNode
  desc?: ReactNode
  titleStyle?: CSSProperties
  desStyle?: CSSProperties
  /** "h": the description beside the title, "v": below it. */
  layout?: 'h' | 'v'
}

function Title({ title, desc, titleStyle, desStyle, layout = 'h' }: TitleProps) {
  return (
    <div className={joinClasses(styles.titles, styles[layout])}>
      <div className={styles.title} style={titleStyle}>
        {title}
      </div>
      {desc && (
        <div className={styles.desc} style={desStyle}>
          {desc}
        </div>
      )}
    </div>
  )
}

interface BackProps {
  type?: 'one' | 'arrow'
  title?: ReactNode
  onClick?: MouseEventHandler
}

function Back({ type = 'one', title, onClick }: BackProps) {
  const Icon = type === 'one' ? BackIcon : ArrowLeftIcon
  return (
    <NoDragArea>
      <button type="button" className={styles.back} onClick={onClick}>
        <Icon className={styles.backIcon} />
        {title}
      </button>
    </NoDragArea>
  )
}

export const Header = Object.assign(HeaderRow, { Title, Back })
