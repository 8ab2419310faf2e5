import type { PublicResource } from '../../kernel/ids/IPublicResourceService'
import type { HttpUri } from '../../save-info/links/links'
import { coursewareRequest } from '../requests/coursewareRequest'
import { DetailLinkOptions } from '../requests/DetailLinkOptions'

const path = '/orvu/teaching/interaction/api/vx-web/common/res/v1'

export interface SaveItem {
  businessKey: string
  fileInfo: Pick<PublicResource, 'fileHash' | 'fileKey' | 'fileSize' | 'extname'>
}

/** The courseware service's list of shared material that it has files of. */
export const interactionResourceApi = {
  saveOrUpdateResources: (items: SaveItem[]) =>
    coursewareRequest({ method: 'POST', url: `${path}/save-or-update`, data: items }),

  fetchResourceDetails(businessKeys: string[]) {
    const keys = businessKeys.filter(Boolean).join(',')
    const sizes = { width: 800, height: 450, miniWidth: 200, miniHeight: 112 }
    const params = { businessKeys: keys, expireSeconds: DetailLinkOptions.expireSeconds, ...sizes }
    return coursewareRequest<PublicResource[]>({ method: 'GET', url: `${path}/details`, params })
  },

  resourceToHttpUri({ url, originUrl, miniUrl, fileKey, fileHash, extname, fileSize }: PublicResource): HttpUri {
    const _extraInfo = { extension: extname, size: fileSize }
    return { _type: 'HttpUri', url, originUrl, miniUrl, name: fileKey, hash: fileHash, _extraInfo }
  },
}
