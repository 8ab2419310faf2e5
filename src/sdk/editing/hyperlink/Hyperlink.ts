/*
 * Pairs a link's name and parameters with the action that can follow it. `Hyperlink` picks the
 * action by name and takes the runtime parameters from it; saving is passed on to that action.
 * `EmptyHyperlink` has the same shape, so callers needn't test for a missing link.
 */
import type { HyperlinkAction, HyperlinkRuntimeParams, ResolvedHyperlink } from '../../kernel/ids/IHyperlinkService'
import { HttpAction } from './HttpAction'
import { SlideJumpAction, type SlideJumpParams } from './SlideJumpAction'
import { UnsupportedHyperlinkAction } from './UnsupportedHyperlinkAction'

/** A link that was read from the courseware or set by the user. */
export class Hyperlink implements ResolvedHyperlink {
  runtimeParams: HyperlinkRuntimeParams = {}
  action: HyperlinkAction

  constructor(
    public actionName: string,
    public params: Record<string, unknown>,
  ) {
    this.action = this.createAction()
  }

  createAction(): HyperlinkAction {
    // Each call builds a new action and renews `runtimeParams`, but `this.action` stays the one
    // from construction. A slide target is thereby looked up afresh.
    const action = this.makeAction()
    this.runtimeParams = action.transformActionQueryParamsToOrvuRuntime()
    return action
  }

  private makeAction(): HyperlinkAction {
    if (this.actionName === 'SlideJump') return new SlideJumpAction(this.params as unknown as SlideJumpParams)
    if (this.actionName === 'Http') return new HttpAction(this.params)
    return new UnsupportedHyperlinkAction()
  }

  retrieveUrlForSaveInfo() {
    return this.action.retrieveUrlForSaveInfo()
  }
}

/** No link, or one that can't be read. */
export class EmptyHyperlink implements ResolvedHyperlink {
  actionName = ''
  params = {}
  runtimeParams = {}
  action = new UnsupportedHyperlinkAction()

  createAction() {
    return this.action
  }

  retrieveUrlForSaveInfo() {
    return ''
  }
}
