import { ConfigProvider } from 'antd'
import zhCN from 'antd/locale/zh_CN'
import dayjs from 'dayjs'
import chineseDates from 'dayjs/esm/locale/zh-cn'
import type { ReactNode } from 'react'
import { antdTheme } from './antdTheme'
import '@fontsource/noto-sans-sc/500.css'
import './kitFontFaces.css'
import './windowDragStyles.css'
import '../theme.css'

dayjs.locale(chineseDates)

/** Gives antd's controls the look and the language of the kit; the root of every page stands in one. */
export function ThemeProvider({ children }: { children?: ReactNode }) {
  const style = getComputedStyle(document.documentElement)
  const color = (name: string) => style.getPropertyValue(`--px-color-${name}`).trim()
  return (
    <ConfigProvider locale={zhCN} theme={antdTheme(color)} button={{ autoInsertSpace: false }}>
      {children}
    </ConfigProvider>
  )
}
