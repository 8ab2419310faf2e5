import { expect, test, vi } from 'vitest'
import { AccDownloadClient, FileOpenClient } from '@pages/channels'
import { openTestFiles } from '@pages/features/cloud-files/testing/openTestFiles'
import { GatewayClient } from '@pages/gateway'
import { createCloud } from '../../../../../standins/cloud/cloud'
import { startStandIn } from '../../../../../standins/testing'
import { getTransferRecords } from '../records/cloudRecords'
import { upload } from '../testing/testTransfers'
import { syncDownloads } from './syncDownloads'

test('a finished download is noted once, though the answer of the cloud is lost', async () => {
  await openTestFiles(await startStandIn(createCloud()))
  vi.spyOn(FileOpenClient, 'batchExistSync').mockResolvedValue([])
  let finished = [upload('a.txt', { uid: 'file-1', path: '/desktop/a.txt' })]
  vi.spyOn(AccDownloadClient, 'listFinishRecords').mockImplementation(async () => finished)
  vi.spyOn(AccDownloadClient, 'deleteRecord').mockImplementation(async () => void (finished = []))
  const client = vi.mocked(GatewayClient.post)
  const post = client.getMockImplementation()!
  client.mockImplementationOnce(async (...request) => {
    await post(...request)
    throw new Error('timeout')
  })

  // The error comes before the local delete. The next run therefore reads the cloud's list,
  // matches uid and path, posts nothing and only deletes.
  await expect(syncDownloads()).rejects.toThrow('timeout')
  await syncDownloads()
  expect(finished).toEqual([])
  expect(await getTransferRecords()).toMatchObject([{ fileItemUid: 'file-1', localPath: '/desktop/a.txt' }])
})
