/*
 * Draws one navigation picture with an optional description, and changes to the active picture
 * while the icon is active or hovered. The hover state comes from the owner when `hover` is given,
 * otherwise from the container's own mouse events.
 */
import { useState, type MouseEventHandler, type ReactNode } from 'react'
import { joinClasses } from '../joinClasses'
import styles from './IconImg.module.css'
import { navIcons, type NavIconName } from './navIcons'

export interface IconImgProps {
  name: NavIconName
  active?: boolean
  /** When given, the owner says whether the pointer is over it. */
  hover?: boolean
  /**
   * Called from the component's own tracking, so it stays silent while `hover` is given.
   */
  onHover?: (isHovered: boolean) => void
  desc?: ReactNode
  className?: string
  onClick?: MouseEventHandler
}

export function IconImg({ name, active, hover, onHover, desc, className, onClick }: IconImgProps) {
  const [isUnderPointer, setUnderPointer] = useState(false)
  const isHovered = hover ?? isUnderPointer
  const follow = (isEntering: boolean) => () => {
    setUnderPointer(isEntering)
    onHover?.(isEntering)
  }
  // The key must match one in `navIcons`: "home" while hovered gives "./home_active.png".
  const picture = navIcons[`./${name}${active || isHovered ? '_active' : ''}.png`]
  return (
    <div
      className={styles.container}
      onClick={onClick}
      onMouseEnter={hover === undefined ? follow(true) : undefined}
      onMouseLeave={hover === undefined ? follow(false) : undefined}
    >
      <img className={joinClasses(styles.icon, className)} src={picture} alt="" />
      {desc && <div className={joinClasses(styles.des, isHovered && styles.active)}>{desc}</div>}
    </div>
  )
}
