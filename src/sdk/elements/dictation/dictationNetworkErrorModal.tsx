/*
 * Tells the teacher in a small dialog that something couldn't be loaded and asks to try again
 * later. The default heading speaks of the dictation's audio, and a caller can pass another. One
 * dialog instance serves every call.
 */
import { Button } from 'antd'
import { CustomerDialog } from '../../ui/CustomerDialog'
import { PageDialog } from '../../ui/tool-window/PageDialog'
import './dictationNetworkError.css'

const dialog = new PageDialog('network-error-id')

export const dictationNetworkErrorModal = {
  showNetworkError(title = '网络异常，听写音频加载失败') {
    dialog.show(
      <CustomerDialog
        width={360}
        onClose={dialog.close}
        content={
          <div className="transform-dialog-content">
            <p>{title}</p>
            <p className="transform-dialog-content-subtitle">请稍后重试</p>
          </div>
        }
        footer={
          <div className="transform-footer-container">
            <Button type="primary" onClick={dialog.close}>
              知道了
            </Button>
          </div>
        }
      />,
    )
  },
}
