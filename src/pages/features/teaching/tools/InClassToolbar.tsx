import { ToolBorders } from '@pages/fault-border'
import { ExamsMenu } from '@pages/features/exams'
import { FileDistributionButton } from '@pages/features/file-distribution'
import { IconButton } from '@pages/features/shared'
import { EndClassButton } from '@pages/features/teaching/start/EndClassButton'
import { GlobalStore } from '@pages/stores/global'
import { SettingsStore } from '@pages/stores/settings'
import { type DeviceSelection, isReady } from './deviceSelection'
import { DiscussionButton } from './DiscussionButton'
import styles from './InClassToolbar.module.css'
import { RemoteCommandMenu } from './remote-commands/RemoteCommandMenu'
import { BlackScreenButton } from './switches/BlackScreenButton'
import { HomeworkCollectButton } from './switches/HomeworkCollectButton'
import { StudentDemoButton } from './switches/StudentDemoButton'
import { TeacherBroadcastButton } from './switches/TeacherBroadcastButton'

/** The tools of the running class. They act on the selected devices, where that makes sense. */
export function InClassToolbar({ getSelectedDevices, clearSelect }: DeviceSelection) {
  const { exams, discussionBoard } = SettingsStore(({ forTeachingSetting }) => forTeachingSetting)
  const isNoLoginMode = GlobalStore((state) => state.isNoLoginMode())
  const getReadyDevices = () => getSelectedDevices().filter(isReady)
  return (
    <div className={styles.tools}>
      <ToolBorders>
        <TeacherBroadcastButton getSelectedDevices={getReadyDevices} />
        <StudentDemoButton getSelectedDevices={getReadyDevices} />
        <BlackScreenButton getSelectedDevices={getReadyDevices} clearSelect={clearSelect} />
        <FileDistributionButton getSelectedDevices={getSelectedDevices} />
        <HomeworkCollectButton origin="teaching" />
        <RemoteCommandMenu selection={{ getSelectedDevices, clearSelect }} />
        {exams && !isNoLoginMode && (
          <ExamsMenu>
            <IconButton iconName="exam">考试</IconButton>
          </ExamsMenu>
        )}
        {discussionBoard && <DiscussionButton />}
        <EndClassButton />
      </ToolBorders>
    </div>
  )
}
