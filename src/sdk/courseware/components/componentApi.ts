import type { CompoundDocument } from '../../kernel/ids/IStorageService'
import { createOpenError, createSyncError } from '../../package/coursewareErrors'
import { coursewareRequest } from '../requests/coursewareRequest'
import { DetailLinkOptions } from '../requests/DetailLinkOptions'
import { requestStep } from '../requests/requestStep'
import { signatureHeaders } from '../requests/signature'
import type { UploadPolicy } from '../upload/uploadOne'

const path = '/orvu/api/v1/courseware/component'

interface NewComponentReply {
  uid: string
  needsUploads: { hash: string; name?: string }[]
  policyList: UploadPolicy[]
}

export async function fetchComponentDetail(uid: string): Promise<CompoundDocument> {
  const params = { uid, ...DetailLinkOptions }
  const request = coursewareRequest<CompoundDocument>({ method: 'GET', url: `${path}/detail`, params })
  return (await requestStep(request, (cause) => createOpenError('FetchDetail', cause))).data!
}

export async function postComponentNew(component: object): Promise<NewComponentReply> {
  const data = JSON.stringify(component)
  const headers = signatureHeaders(data)
  const request = coursewareRequest<NewComponentReply>({ method: 'POST', url: `${path}/new`, data, headers })
  return (await requestStep(request, (cause) => createSyncError('PostUpdate', cause))).data!
}

/** Ends the upload; the new component takes the place of the old one, if there is any. */
export async function finishComponent(uids: { oldUid: string; uid: string }): Promise<void> {
  const request = coursewareRequest({ method: 'POST', url: `${path}/finish`, data: uids })
  await requestStep(request, (cause) => createSyncError('FinishUpload', cause))
}
