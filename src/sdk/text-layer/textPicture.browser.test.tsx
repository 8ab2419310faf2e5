import type { ReactNode } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import wideFont from '../play/fonts/ORVUWingdings.woff2'
import { testKernel } from '../testing/testKernel'
import { richTextSaveInfoCreator } from './richTextSaveInfoCreator'
import { RichTextView } from './RichTextView'
import { TextPicture } from './TextPicture'

function show(view: ReactNode) {
  const host = document.body.appendChild(document.createElement('div'))
  createRoot(host).render(view)
  return () => {
    const shown = host.cloneNode(true) as HTMLElement
    // Only texts take presses.
    shown.querySelector('.text-area')?.remove()
    return shown.innerHTML
  }
}

for (const height of [200, undefined])
  test(`a picture looks like its text, also with a font that comes late: height ${height}`, async () => {
    testKernel()
    const richText = richTextSaveInfoCreator({ text: 'lnu lnu lnu', fontSize: 40 })
    const family = `Late font ${height}`
    richText.textLines[0].textRuns[0].fontFamily!.source = family
    richText.sizeToContent = 'Manual'
    const box = { richText, width: 200, height, padding: 10 }
    const [text, picture] = [show(<RichTextView {...box} />), show(<TextPicture {...box} />)]
    await expect.poll(text).toContain('lnu')
    await vi.waitFor(() => expect(picture()).toBe(text()))
    const before = text()
    const font = new FontFace(family, `url(${wideFont})`)
    document.fonts.add(font)
    await font.load()
    await expect.poll(text).not.toBe(before)
    await vi.waitFor(() => expect(picture()).toBe(text()))
  })
