import { useEffect, useRef, useState } from 'react'
import { CrossIcon } from '../../ui/icons'
import { PortalModal } from '../../ui/PortalModal'
import { usePressShield } from '../../ui/usePressShield'
import { WebFrame } from '../../ui/WebFrame'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IStageToolService } from '../../kernel/ids/IStageToolService'
import { activityPageUrl } from '../../ui/tool-window/activityPageUrl'
import type { OnlineActivityModel } from './OnlineActivityModel'
import './onlineActivity.css'

const previewSize = { width: 800, height: 494 }
const PREVIEW_HEADER_HEIGHT = 40

const activityUrl = (id: string, version: number | string) =>
  activityPageUrl(`/activity/${encodeURIComponent(id)}?version=${encodeURIComponent(version)}&channel=orvuv3`)

/** A button on the cover of the activity opens it: in a preview while editing, over the slide while playing. */
export function OnlineActivityRenderer({ model }: { model: OnlineActivityModel }) {
  const isEditMode = useService(IConfigService).isEditMode()
  const [isOpen, setIsOpen] = useState(false)
  const button = useRef<HTMLButtonElement>(null)
  usePressShield(button)
  const { width, height, activityName } = model.data.getSome(['width', 'height', 'activityName'])
  return (
    <div className="orvu-online-activity" style={{ width, height }}>
      <button ref={button} type="button" title={activityName} onClick={() => setIsOpen(true)}>
        {isEditMode ? '预览活动' : '开始活动'}
      </button>
      {isOpen && <ActivityFrame model={model} isEditMode={isEditMode} onClose={() => setIsOpen(false)} />}
    </div>
  )
}

interface ActivityFrameProps {
  model: OnlineActivityModel
  isEditMode: boolean
  onClose(): void
}

function ActivityFrame({ model, isEditMode, onClose }: ActivityFrameProps) {
  const { activityId, activityVersion, width, height } = model.data.getSome([
    'activityId',
    'activityVersion',
    'width',
    'height',
  ])
  const address = activityUrl(activityId, activityVersion)
  const { frame, isReady } = useActivityPage(address, isEditMode)
  const size = isEditMode ? previewSize : { width, height }
  const closeButton = (className: string) => (
    <button type="button" className={className} aria-label="关闭" onClick={onClose}>
      <CrossIcon width={20} height={20} />
    </button>
  )
  return (
    <PortalModal id={isEditMode ? 'container' : 'slideContainer'}>
      {isEditMode && isReady && <div className="activity_mask mask" />}
      <div
        className={`activity_preview ${isEditMode ? 'edit' : ''} ${isReady ? 'loadFrameAnimation' : ''}`}
        style={size}
      >
        {isEditMode ? (
          <div className="activity_top">
            <span className="title">预览活动</span>
            {closeButton('close')}
          </div>
        ) : (
          closeButton('closeBtn')
        )}
        <WebFrame
          ref={frame}
          className="activity_iframe"
          title={model.data.get('activityName')}
          address={address}
          width={size.width}
          height={isEditMode ? size.height - PREVIEW_HEADER_HEIGHT : size.height}
          allow="autoplay"
        />
      </div>
    </PortalModal>
  )
}

/** While the activity runs in the player, the tools of the stage are out of its way. */
function useActivityPage(address: string, isEditMode: boolean) {
  const frame = useRef<HTMLIFrameElement>(null)
  const [isReady, setIsReady] = useState(false)

  useEffect(() => {
    const origin = address && new URL(address).origin
    const receive = ({ source, origin: sender, data }: MessageEvent) => {
      if (source === frame.current?.contentWindow && sender === origin && data?.type === 'readyToPlay') setIsReady(true)
    }
    window.addEventListener('message', receive)
    return () => window.removeEventListener('message', receive)
  }, [address])

  useEffect(() => {
    if (!isReady || isEditMode) return undefined
    const stageTool = orvuDepsContainer.get(IStageToolService)
    stageTool.updateStageToolConfig({ show: false })
    return () => stageTool.updateStageToolConfig({ show: true })
  }, [isReady, isEditMode])

  return { frame, isReady }
}
