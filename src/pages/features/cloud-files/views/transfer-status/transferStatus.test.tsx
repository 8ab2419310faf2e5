import { expect, test, vi } from 'vitest'
import { FileOpenClient } from '@pages/channels'
import { click, draw } from '@pages/ui-kit/testing/draw'
import { FileTransferStatus as Status } from '@shared/transfer-record'
import { UploadTransferStatus } from './directionStatus'

const half = { totalSize: 2048, transferSize: 1024 }

for (const [status, full, mix, simple] of [
  [Status.finish, '上传完成', '下发成功', '上传完成'],
  [Status.partialFinish, '上传部分完成', '部分成功', '部分完成'],
  [Status.error, '上传失败', '下发失败', '上传失败'],
  [Status.syncError, '等待中', '下发失败', '上传失败'],
  [Status.ing, '上传中 1.0 KB/2.0 KB', '50%', '上传中'],
  [Status.pending, '等待中', '等待中...', '准备中...'],
  [Status.stop, '上传暂停', '下发暂停', '已暂停'],
  [undefined, '等待中', '等待中...', '未上传'],
] as const) {
  test(`an upload in status ${status} reads ${full}`, () => {
    const { host, redraw } = draw(<UploadTransferStatus status={status} {...half} />)
    const texts = [host.textContent]
    redraw(<UploadTransferStatus mode="mix" baseText="下发" status={status} {...half} />)
    texts.push(host.textContent)
    redraw(<UploadTransferStatus mode="simple" status={status} {...half} />)
    expect([...texts, host.textContent].map((text) => text?.trim())).toEqual([full, mix, simple])
  })
}

for (const [what, isThere, told] of [
  ['is gone from this machine can be downloaded again', false, '文件不存在，请重新下载'],
  ['no program here opens is told with its place', true, '文件位于：/files/a.key'],
] as const) {
  test(`a file that ${what}`, async () => {
    vi.spyOn(FileOpenClient, 'open').mockRejectedValueOnce(new Error('not opened'))
    vi.spyOn(FileOpenClient, 'existsSync').mockResolvedValueOnce(isThere)
    draw(<UploadTransferStatus mode="simple" status={Status.finish} localPath="/files/a.key" {...half} />)
    click('立即打开')
    await vi.waitFor(() => expect(document.body.textContent).toContain(told))
  })
}
