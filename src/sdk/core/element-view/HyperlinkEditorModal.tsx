/*
 * The dialog lets the user pick a slide or type an address as the target of an element's link.
 * `useHyperlinkEditor` resolves the stored link into drafts, the tabs change them, and confirming
 * builds a link from the draft of the open tab, attaches it to the model and closes. Cancelling
 * goes through `useEntryQuestion`, which is told of typing in the address field.
 */
import { Button, Input, Select, Tabs } from 'antd'
import { useState, type SyntheticEvent } from 'react'
import { useService } from '../../kernel/di/useService'
import { IHyperlinkService } from '../../kernel/ids/IHyperlinkService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { ElementModel } from '../../model/ElementModel'
import { BaseModal } from '../../ui/BaseModal'
import { SdkThemeProvider } from '../../ui/SdkThemeProvider'
import { useEntryQuestion } from '../../ui/useEntryQuestion'
import './HyperlinkEditorModal.css'

/**
 * These strings are the tab keys, the property names of `targets` and the kind given to
 * `generateHyperlink`, so they must stay the same in all three places.
 */
type HyperlinkKind = 'SlideJump' | 'Http'

interface HyperlinkEditorModalProps {
  elementId: string
  /** The stored link to start from; empty for none. */
  hyperlinkUrl: string
  elementModel: ElementModel
  /** Closes the dialog, also after a link was set. */
  onCancel(): void
}

/**
 * The two ways out differ: cancelling calls `leave`, whereas a successful `confirm` calls
 * `props.onCancel` directly and so doesn't pass through the entry question.
 */
export function HyperlinkEditorModal(props: HyperlinkEditorModalProps) {
  const { noteTyped, leave, question } = useEntryQuestion(props.onCancel)
  const { kind, setKind, targets, hasError, chooseSlide, typeAddress, confirm } = useHyperlinkEditor(props)
  // The order of the ids gives the page numbers: the third id is offered as "3". Search goes by
  // that label, not by the id.
  const slideIds = useService(IStageService).getSlideIds()
  return (
    <SdkThemeProvider>
      <BaseModal
        title="当点击时触发"
        width={520}
        onCancel={leave}
        footer={<HyperlinkEditorFooter onCancel={leave} onConfirm={confirm} />}
      >
        <Tabs
          className="hyperlink-tabs"
          tabPlacement="start"
          activeKey={kind}
          onChange={(key) => setKind(key as HyperlinkKind)}
          items={[
            {
              key: 'SlideJump',
              label: '课件页面',
              children: (
                <>
                  <div className="sub-title">前往页面：</div>
                  <Select
                    className="form-item"
                    showSearch={{ optionFilterProp: 'label' }}
                    value={targets.SlideJump.slideId}
                    onChange={chooseSlide}
                    options={slideIds.map((value, index) => ({ value, label: String(index + 1) }))}
                  />
                </>
              ),
            },
            {
              key: 'Http',
              label: '网站链接',
              children: (
                <>
                  <div className="sub-title">网址：</div>
                  <Input
                    className="form-item"
                    id="input-hyperlink"
                    placeholder="请输入网址"
                    status={hasError ? 'error' : undefined}
                    value={targets.Http.url}
                    onInput={noteTyped}
                    onChange={(event) => {
                      // React events bubble along the component tree, even out of a portal, so
                      // without this a change handler further up would hear the typing.
                      event.stopPropagation()
                      typeAddress(event.target.value)
                    }}
                    // The page's clipboard is for elements.
                    onCut={stop}
                    onCopy={stop}
                    onPaste={stop}
                  />
                  {hasError && <div className="error-tip">请输入网址</div>}
                </>
              ),
            },
          ]}
        />
      </BaseModal>
      {question}
    </SdkThemeProvider>
  )
}

/**
 * Only the bubbling ends here. The browser still cuts, copies and pastes in the field, since the
 * default action isn't prevented.
 */
const stop = (event: SyntheticEvent) => event.stopPropagation()

function HyperlinkEditorFooter({ onCancel, onConfirm }: { onCancel(): void; onConfirm(): void }) {
  return (
    <div className="hyperlink-footer">
      <Button size="small" className="footer-button" onClick={onCancel}>
        取消
      </Button>
      <Button size="small" type="primary" className="footer-button footer-button-primary" onClick={onConfirm}>
        确定
      </Button>
    </div>
  )
}

/** Keeps a target for each kind, so that looking at the other one loses nothing. */
function useHyperlinkEditor({ elementId, hyperlinkUrl, elementModel, onCancel }: HyperlinkEditorModalProps) {
  const hyperlinkService = useService(IHyperlinkService)
  const stageService = useService(IStageService)
  // Resolved once, on mount. A later change of `hyperlinkUrl` or `elementId` has no effect here,
  // so a caller that switches elements must remount the dialog, for example with a key.
  const [existing] = useState(() => hyperlinkService.resolveUrlOfSaveInfo(hyperlinkUrl, elementId))
  // Every action other than "Http" opens the slide tab.
  const [kind, setKind] = useState<HyperlinkKind>(existing.actionName === 'Http' ? 'Http' : 'SlideJump')
  // An absent or empty slide id falls back to the first slide, so confirming without a choice
  // links to that one. For a link with an address and no slide id, both drafts are thus filled
  // from the start.
  const [targets, setTargets] = useState(() => ({
    // The slide of an old link may be gone.
    SlideJump: { slideId: existing.runtimeParams.slideId || stageService.getSlideIds()[0] },
    Http: { url: existing.runtimeParams.url ?? '' },
  }))
  const [hasError, setError] = useState(false)

  return {
    kind,
    setKind,
    targets,
    hasError,
    // The spread carries the other kind's draft over; without it, choosing a slide would lose a
    // typed address.
    chooseSlide: (slideId: string) => setTargets({ ...targets, SlideJump: { slideId } }),
    typeAddress(url: string) {
      // The error goes away with the first change, and the address isn't checked again until the
      // next `confirm`.
      setError(false)
      setTargets({ ...targets, Http: { url } })
    },
    confirm() {
      // An address of blanks alone counts as empty: the error shows and the dialog stays open with
      // nothing attached. The trimmed text serves this test alone; the draft is passed on as
      // typed. A slide target isn't checked.
      if (kind === 'Http' && !targets.Http.url.trim()) {
        setError(true)
        return
      }
      // Just the draft of the open tab goes into the link. With an address typed but the slide tab
      // in front, the slide is linked and the address is dropped on closing.
      hyperlinkService.attachHyperlink(
        elementModel,
        hyperlinkService.generateHyperlink(kind, targets[kind], elementModel.id),
      )
      onCancel()
    },
  }
}
