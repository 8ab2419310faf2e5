import { interactionResourceApi } from '../../courseware/resources/interactionResourceApi'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IPublicResourceService } from '../../kernel/ids/IPublicResourceService'
import { uriAdapter } from '../../model/uriAdapter'
import type { BlobUri, HttpUri } from '../../save-info/links/links'

/** The text after the last slash of an address, up to the first dot. */
export const baseNameOf = (address: string) => address.split('/').at(-1)!.split('.')[0]

/** A file that other coursewares have brought along is linked to, any other is downloaded and shared with them. */
export async function fetchSharedFile(
  businessKey: string,
  address: string,
  extension: string,
): Promise<BlobUri | HttpUri> {
  const publicResources = orvuDepsContainer.get(IPublicResourceService)
  const [known] = await publicResources.getResources([businessKey])
  if (known) return interactionResourceApi.resourceToHttpUri(known)
  const uri = await uriAdapter.createUriByHttpUrl(address, extension)
  publicResources.recordResources([{ businessKey, fileHash: uri.hash! }])
  return uri
}
