/*
 * Asks for a central angle in a dialog, typed or taken from a preset, and hands it over as a
 * number from 1 to 360. Both ways of input go through `change`, which keeps the text and checks it
 * at once; `confirm` checks it again before calling `onConfirm`. While the dialog is mounted,
 * selection and shortcuts on the stage are suspended.
 */
import { Button, Input, type InputRef } from 'antd'
import { useEffect, useRef, useState } from 'react'
import { useService } from '../../../kernel/di/useService'
import { II18ner } from '../../../kernel/ids/II18ner'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { IStageService } from '../../../kernel/ids/IStageService'
import { BaseModal } from '../../../ui/BaseModal'
import { SdkThemeProvider } from '../../../ui/SdkThemeProvider'
import './CentralAngleEditor.css'

const presets = [30, 45, 60, 90, 120, 180, 360]

/** An empty text would count as 0. */
const checkAngleLegal = (value: string) => Number(value) >= 1 && Number(value) <= 360

interface CentralAngleEditorProps {
  defaultValue: number
  onClose(): void
  /**
   * `onClose` doesn't follow by itself, so closing after a confirmation is up to the caller.
   */
  onConfirm(angle: number): void
}

export function CentralAngleEditor({ defaultValue, onClose, onConfirm }: CentralAngleEditorProps) {
  const i18ner = useService(II18ner)
  const text = (key: string) => i18ner.formatMessage(`geometry:${key}`)
  // Kept as text, so that unfinished input such as "4." isn't rewritten while it is typed.
  const [value, setValue] = useState(String(defaultValue))
  const [overRange, setOverRange] = useState(false)
  const input = useRef<InputRef>(null)
  useStageAtRest()

  const change = (next: string) => {
    setValue(next)
    // Text like "abc" becomes NaN, which fails both comparisons and so counts as out of range;
    // "12.5" passes.
    setOverRange(!checkAngleLegal(next))
  }
  const confirm = () => {
    // The default value hasn't been through `change`, so it is checked here for the first time if
    // nobody edits it.
    if (checkAngleLegal(value)) onConfirm(Number(value))
    else setOverRange(true)
  }
  return (
    <SdkThemeProvider>
      <BaseModal
        title={text('editCentralAngle')}
        width={400}
        wrapClassName="orvu-central-angle"
        onCancel={onClose}
        afterOpenChange={() => input.current?.select()}
        footer={
          <>
            <Button onClick={onClose}>{text('cancel')}</Button>
            <Button type="primary" onClick={confirm}>
              {text('confirm')}
            </Button>
          </>
        }
      >
        <label className="orvu-central-angle-field">
          {text('centralAngle')}
          <Input
            ref={input}
            inputMode="decimal"
            value={value}
            status={overRange ? 'error' : undefined}
            suffix={text('degree')}
            onChange={({ target }) => change(target.value)}
            onPressEnter={confirm}
          />
        </label>
        <p className="orvu-central-angle-tip" role="alert">
          {overRange && text('angelRangeTip')}
        </p>
        <div className="orvu-central-angle-presets">
          {presets.map((angle) => (
            <Button key={angle} size="small" onClick={() => change(String(angle))}>
              {angle}°
            </Button>
          ))}
        </div>
      </BaseModal>
    </SdkThemeProvider>
  )
}

/** Neither the pointer nor the keys reach the elements while the dialog is open. */
function useStageAtRest() {
  const selectionService = useService(ISelectionService)
  const stageService = useService(IStageService)
  useEffect(() => {
    const suspension = selectionService.suspendSelection()
    stageService.disableShortcuts()
    // Runs however the dialog goes away, so confirming and cancelling both give the stage back.
    return () => {
      suspension.dispose()
      stageService.enableShortcuts()
    }
  }, [selectionService, stageService])
}
