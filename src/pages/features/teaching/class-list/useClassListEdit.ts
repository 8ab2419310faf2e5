import { useMemo } from 'react'
import { useNavigate } from 'react-router'
import { GatewayClient } from '@pages/gateway'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import { askTeacher } from '@pages/features/shared'
import { createClassListEdit } from './createClassListEdit'

export function useClassListEdit() {
  const navigate = useNavigate()
  return useMemo(
    () => createClassListEdit({ store: GlobalStore, gateway: GatewayClient, navigate, ask: askTeacher, showMessage }),
    [navigate],
  )
}
