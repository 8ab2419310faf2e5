import type { CSSProperties, HTMLAttributes } from 'react'
import { joinClasses } from '../joinClasses'
import { Header } from './Header'
import styles from './Layout.module.css'
import { WindowToolbar } from './WindowToolbar'

export interface LayoutProps extends HTMLAttributes<HTMLDivElement> {
  height?: CSSProperties['height']
}

function LayoutFrame({ height, style, className, ...props }: LayoutProps) {
  return (
    <div
      {...props}
      className={joinClasses(styles.layout, className)}
      style={{ ...style, height: height ?? style?.height }}
    />
  )
}

function Content({ className, ...props }: HTMLAttributes<HTMLDivElement>) {
  return <div {...props} className={joinClasses(styles.content, className)} />
}

function Sider({ className, ...props }: HTMLAttributes<HTMLElement>) {
  return <aside {...props} className={joinClasses(styles.sider, className)} />
}

function Footer({ className, ...props }: HTMLAttributes<HTMLDivElement>) {
  return <div {...props} className={joinClasses(styles.footer, className)} />
}

/** The frame of a window's page: title bar, side column, content and foot. */
export const Layout = Object.assign(LayoutFrame, { Content, Sider, Header, Footer, Toolbar: WindowToolbar })
