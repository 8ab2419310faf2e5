import { Component, useRef } from 'react'
import type { AssetKey } from '../../assets/AssetKey'
import { os } from '../../kernel/utils/os'
import { PortalModal } from '../PortalModal'
import { SafeImage } from '../SafeImage'
import { ScaleWrapper } from '../ScaleWrapper'
import { usePressShield } from '../usePressShield'
import { WebFrame } from '../WebFrame'
import './LinkCard.css'
import { openIframeModal } from './openIframeModal'

export interface LinkCardProps {
  /** Id of the tool window that the card opens. */
  id: string
  title: string
  description: string
  thumb?: string
  editUrl?: string
  /** Shown while playing; the page to edit when there is none. */
  playUrl?: string
  iconUrl?: AssetKey
  originWidth: number
  originHeight: number
  xScale: number
  yScale: number
  isEditMode: boolean
  toggleFullScreen(isFullScreen: boolean): void
  /** When it fails, the card opens nothing. It tells the user why itself. */
  beforeClickFooter?(): Promise<void> | void
  onEditModalMessage?: {
    path: string
    getMessageData(data: unknown, closeModal: (force?: boolean) => void): unknown
  }
}

/** A web page embedded in a slide: title, picture and a button that opens it. */
export class LinkCard extends Component<LinkCardProps, { show: boolean }> {
  state = { show: false }

  async clickFooter(address: string) {
    if (os.isMobile) return
    try {
      await this.props.beforeClickFooter?.()
    } catch {
      return
    }
    if (this.props.isEditMode) this.openEditModeIframe(address)
    else this.showPage(true)
  }

  openEditModeIframe(address: string) {
    const { title, iconUrl, id, onEditModalMessage } = this.props
    const { closeModal } = openIframeModal({
      title,
      iconUrl,
      velloraxUrl: address,
      wrapperId: id,
      onMessage: onEditModalMessage && {
        path: onEditModalMessage.path,
        getMessageData: (data) => onEditModalMessage.getMessageData(data, closeModal),
      },
    })
  }

  openPlayModeIframe(address: string) {
    return (
      <PortalModal id="open">
        <div className="link-card-page" role="dialog" aria-modal="true">
          <WebFrame title={this.props.title} address={address} />
          <button
            type="button"
            className="demo-icon icon-cancel"
            aria-label="关闭"
            onClick={() => this.showPage(false)}
          />
        </div>
      </PortalModal>
    )
  }

  private showPage(show: boolean) {
    this.setState({ show })
    this.props.toggleFullScreen(show)
  }

  componentWillUnmount() {
    // The slide may change behind the page.
    if (this.state.show) this.props.toggleFullScreen(false)
  }

  render() {
    const { title, description, thumb, editUrl, playUrl, originWidth, originHeight, xScale, yScale } = this.props
    return (
      <ScaleWrapper
        className="link-card"
        widthScaleRatio={xScale}
        heightScaleRatio={yScale}
        {...{ originWidth, originHeight }}
      >
        <div className="link-card-title">
          <span>{title}</span>
        </div>
        <SafeImage className="link-card-thumb" src={thumb ?? ''} />
        <CardButton text={description} onClick={() => void this.clickFooter(editUrl ?? '')} />
        {this.state.show && this.openPlayModeIframe(playUrl || editUrl || '')}
      </ScaleWrapper>
    )
  }
}

/** Doesn't take part in dragging the card, which would end with a click. */
function CardButton({ text, onClick }: { text: string; onClick(): void }) {
  const button = useRef<HTMLButtonElement>(null)
  usePressShield(button)
  return (
    <button ref={button} type="button" className="link-card-button" onClick={onClick}>
      {text}
    </button>
  )
}
