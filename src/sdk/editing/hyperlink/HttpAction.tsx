/*
 * Holds a web address in readable form and turns it into the stored link, a tooltip or an opened
 * page. Stored and typed addresses both enter through the constructor, which decodes only what is
 * wholly encoded.
 */
import { orvuDepsContainer } from '../../kernel/di/container'
import type { HyperlinkAction } from '../../kernel/ids/IHyperlinkService'
import { IIntegrationService } from '../../kernel/ids/IIntegrationService'
import { isHttpUrl } from '../../kernel/utils/addresses'
import { decodeAddress, normalizeUrl, WEB_LINK_PREFIX } from './storedHyperlink'

export class HttpAction implements HyperlinkAction {
  private url: string

  constructor({ url = '' }: { url?: string }) {
    this.url = decodeAddress(url)
  }

  retrieveUrlForSaveInfo() {
    const address = this.url.trim()
    // A blank address gives an empty string, since a prefix with no value behind it couldn't be
    // parsed again.
    return address && WEB_LINK_PREFIX + encodeURIComponent(address)
  }

  /** Only pages of the web are opened: a courseware may carry addresses of any kind. */
  async execute() {
    const address = normalizeUrl(this.url.trim())
    if (isHttpUrl(address)) await orvuDepsContainer.get(IIntegrationService).get('webHyperlink')?.(address)
  }

  retrieveTooltip() {
    return (
      <>
        <div>授课模式下，单击本元素触发：</div>
        <div className="hyperlink-tooltip-text">打开网页 {this.url}</div>
      </>
    )
  }

  transformActionQueryParamsToOrvuRuntime() {
    return { url: this.url }
  }
}
