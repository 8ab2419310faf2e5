import { openWebPage, webPages } from '@pages/features/shared'
import { GlobalStore } from '@pages/stores/global'
import { Button, Empty, EmptyImage } from '@pages/ui-kit'
import { useManagerName } from './useManagerName'

/** The school has no classes yet. Its manager can enter them. */
export function NoClassInfo() {
  const userIsManager = GlobalStore((state) => state.userIsManager)
  const managerName = useManagerName()
  if (!userIsManager) {
    return (
      <Empty image={EmptyImage.classEmpty} title="暂无班级信息" desc={`请联系学校管理员${managerName}录入班级信息`} />
    )
  }
  const tutorial = (
    <>
      请进行班级信息录入，
      <Button type="link" style={{ padding: 0 }} onClick={() => void openWebPage(webPages.helpDocUrl)}>
        查看教程
      </Button>
    </>
  )
  return (
    <Empty image={EmptyImage.classEmpty} title="暂无班级信息" desc={tutorial}>
      <Button type="primary" onClick={() => void openWebPage(webPages.orgCenterUrl)}>
        前往录入
      </Button>
    </Empty>
  )
}
