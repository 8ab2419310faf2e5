import { useEffect, useRef } from 'react'

export interface DebugToolBarProps {
  onSave(): void
  onUndo(): void
  onRedo(): void
  onCopy(): void
  onPaste(): void
  exportOriginXML(): void
  extractModelData(): void
  buttonList: { text: string; cb(): void }[]
}

/** Buttons for developers, over the top right corner of the stage. */
export function DebugToolBar({ buttonList, ...actions }: DebugToolBarProps) {
  const bar = useRef<HTMLDivElement>(null)
  useEffect(() => {
    // The stage would take a press for its own; it hears native events, before React's.
    const keepPress = (event: MouseEvent) => {
      event.stopPropagation()
      event.preventDefault()
    }
    const node = bar.current!
    node.addEventListener('mousedown', keepPress)
    return () => node.removeEventListener('mousedown', keepPress)
  }, [])

  const buttons = [
    ...buttonList,
    { text: '同步', cb: actions.onSave },
    { text: '撤销', cb: actions.onUndo },
    { text: '重做', cb: actions.onRedo },
    { text: '复制/剪切', cb: actions.onCopy },
    { text: '粘贴', cb: actions.onPaste },
    { text: '打开当前页原始XML', cb: actions.exportOriginXML },
    { text: '导出model数据', cb: actions.extractModelData },
  ]
  return (
    <div ref={bar} className="pager" style={{ position: 'absolute', top: 10, right: 10, pointerEvents: 'auto' }}>
      {buttons.map(({ text, cb }) => (
        <button key={text} type="button" onClick={() => cb()}>
          {text}
        </button>
      ))}
    </div>
  )
}
