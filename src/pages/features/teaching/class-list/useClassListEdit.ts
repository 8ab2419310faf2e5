import { useMemo } from 'react'
import { useNavigate } from 'react-router'
import { askTeacher, classWorkspacePath, fileTabPaths, goAddClass } from '@pages/features/shared'
import { GatewayClient } from '@pages/gateway'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import { createClassListEdit } from './createClassListEdit'

export function useClassListEdit() {
  const navigate = useNavigate()
  return useMemo(() => {
    const edit = createClassListEdit({
      store: GlobalStore,
      gateway: GatewayClient,
      openWorkspace: (classUid) => void navigate(classUid ? classWorkspacePath(classUid) : fileTabPaths.workspace),
      ask: askTeacher,
      showMessage,
    })
    return { ...edit, goAddClass }
  }, [navigate])
}
