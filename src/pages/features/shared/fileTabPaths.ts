import { GlobalStore } from '@pages/stores/global'
import { mainTabRoutes } from '@pages/ui-kit'

/** Pages of the cloud-files tab. */
export const fileTabPaths = {
  file: '/file/myFile',
  transfer: '/file/transfer',
  workspace: '/file/workspace',
  classWorkspace: '/file/class_workspace',
} as const

/** Opens the cloud-files tab and gives the page of that class in it, to which the caller navigates. */
export function classWorkspacePath(classUid: string): string {
  GlobalStore.set({ currentMainTabKey: mainTabRoutes.file })
  return `${fileTabPaths.classWorkspace}/${classUid}`
}
