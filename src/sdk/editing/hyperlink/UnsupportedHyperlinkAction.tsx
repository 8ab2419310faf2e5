/*
 * Executes as a no-op, shows a fixed notice as its tooltip and has an empty stored form and no
 * runtime parameters.
 */
import type { HyperlinkAction } from '../../kernel/ids/IHyperlinkService'

/** A link that this version can't follow. */
export class UnsupportedHyperlinkAction implements HyperlinkAction {
  retrieveUrlForSaveInfo() {
    return ''
  }

  async execute() {}

  retrieveTooltip() {
    return <div className="hyperlink-tooltip-text">该链接类型暂未支持，敬请期待</div>
  }

  transformActionQueryParamsToOrvuRuntime() {
    return {}
  }
}
