import { GlobalStore } from '@pages/stores/global'
import { Button, Space } from '@pages/ui-kit'

export const ManageClassesHint = () => (
  <Space size="middle">
    在此管理您实际的授课班级
    <Button type="primary" size="small" onClick={() => GlobalStore.get().clearFirstManageTeachingClassesTag()}>
      我知道了
    </Button>
  </Space>
)
