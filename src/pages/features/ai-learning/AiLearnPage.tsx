import { useState } from 'react'
import { AppEnvConfig } from '@pages/gateway'
import { signInOnWebSites } from '@pages/features/shared'
import { getDragWay } from '@pages/stores/global'
import { Layout, RefreshBtn } from '@pages/ui-kit'
import { withWindowProvider } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'
import styles from './AiLearnPage.module.css'
import { useTaskNotices } from './useTaskNotices'

const site = AppEnvConfig.servers.aiLearn.url

void signInOnWebSites()

/** The AI-learning site. What the teacher publishes there, the students of the class hear of. */
function AiLearnPage() {
  useTaskNotices(site)
  const [visit, setVisit] = useState(0)
  return (
    <div className={styles.page}>
      <Layout.Toolbar
        windowKey={WindowKey.aiLearn}
        dragWay={getDragWay()}
        canMaximize
        toolGap={16}
        dividerGap={16}
        headerClassName={styles.bar}
        right={<RefreshBtn onClick={() => setVisit(visit + 1)} />}
      />
      {/* A new frame starts at the site's home page again, wherever the last one was. */}
      <iframe key={visit} className={styles.site} src={`${site}/home?type=pc`} aria-label="AI 学习" />
    </div>
  )
}

export default withWindowProvider(WindowKey.aiLearn)(AiLearnPage)
