import { MemoryRouter } from 'react-router'
import { expect, test, vi } from 'vitest'
import { openTestFiles } from '@pages/features/cloud-files/testing/openTestFiles'
import { draw } from '@pages/ui-kit/testing/draw'
import { createCloud } from '../../../../../standins/cloud/cloud'
import { startStandIn } from '../../../../../standins/testing'
import { useVxFileList } from './useVxFileList'
import { VxFileTable } from './VxFileTable'

const Courseware = () => <VxFileTable files={useVxFileList()} />

test("a list that can't be loaded says so, and comes by itself when the cloud is back", async () => {
  const cloud = await startStandIn(createCloud())
  await openTestFiles(cloud)
  await cloud.trouble('html')
  const { host } = draw(
    <MemoryRouter>
      <Courseware />
    </MemoryRouter>,
  )
  await vi.waitFor(() => expect(host.textContent).toContain('网络异常，请稍后重试重新加载'))
  await cloud.trouble('well')
  await vi.waitFor(() => expect(host.textContent).toContain('认识分数'), 5000)
})
