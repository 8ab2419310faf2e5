import { test } from 'vitest'
import { medianMs, report } from '../../../../tools/benchmark'
import { IClipboardProvider } from '../../kernel/ids/IClipboardProvider'
import { IElementService } from '../../kernel/ids/IElementService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { testStage } from '../../testing/testStage'
import { richTextSaveInfoCreator } from '../../text-layer/richTextSaveInfoCreator'

test('copying 200 elements', async (context) => {
  const { kernel, close } = testStage({ editMode: 'edit' })
  const text = 'Each text has\ntwo lines.'
  const ids = Array.from(
    { length: 200 },
    (_, index) => kernel.addElement({ _type: 'Text', x: index, richText: richTextSaveInfoCreator({ text }) }).id,
  )
  kernel.get(ISelectionService).setSelectedElementIds(ids)
  const clipboard = kernel.get(IClipboardProvider)

  const figure = await medianMs(50, () => {
    clipboard.copyInner(new ClipboardEvent('copy', { clipboardData: new DataTransfer() }))
  })
  const records = ids.map((id) => kernel.get(IElementService).getElementCopyData(id))
  const floor = await medianMs(50, () => JSON.parse(JSON.stringify(records)))
  close()
  report(context, { name: 'copy 200 elements', figure, floor, unit: 'ms' })
})
