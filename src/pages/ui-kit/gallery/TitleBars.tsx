import { ChildWindowManager } from '@pages/window-system'
import { Layout, ProductLogo, ToolIcon } from '..'
import styles from './Gallery.module.css'
import { Section } from './Section'

/** Title bars move the window of their page, so the gallery passes for one. */
function beWindow(cKey: string) {
  const manager = ChildWindowManager.getInstance()
  if (!manager.get(cKey)) manager.add(manager.createWindow({ cKey, loadType: 'windowOpen', width: 800, height: 480 }))
  Object.assign(window, { __cKey__: cKey })
}

export function TitleBars() {
  beWindow('gallery')
  return (
    <Section title="标题栏">
      <div className={styles.windows}>
        <Layout.Toolbar
          windowKey="gallery"
          left={<Layout.Header.Title title="分数的初步认识" desc="12 页" />}
          right={<ToolIcon name="arrows-down-up" fontSize={18} />}
          canMaximize
        />
        <Layout.Toolbar windowKey="gallery" left={<Layout.Header.Back title="设置" />} canMinimize={false} showBorder />
        <Layout.Header left={<ProductLogo className={styles.logo} />} center="居中" size="large" />
      </div>
    </Section>
  )
}
