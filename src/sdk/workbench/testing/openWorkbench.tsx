import { createRoot, type Root } from 'react-dom/client'
import { afterEach, beforeEach, expect } from 'vitest'
import { makePackage } from '../../../../standins/courseware/makePackage'
import { textElement } from '../../../../standins/courseware/slideElements'
import type { TextModel } from '../../elements/text/TextModel'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { testPlayer } from '../../testing/testPlayer'
import { SdkThemeProvider } from '../../ui/SdkThemeProvider'
import { host } from '../host'
import { Workbench } from '../Workbench'

export let player: ReturnType<typeof testPlayer>
export let tools: HTMLElement
let root: Root

/** Each test of the file has the editor open, with a text on its only slide. */
export function openWorkbench() {
  beforeEach(async () => {
    player = testPlayer()
    const title = textElement('分数', { id: 'title', x: 0, y: 0, width: 500, height: 50 })
    player.publish('lesson', makePackage({ slides: [{ Elements: [title] }] }))
    const play = await player.start('lesson', { editMode: 'edit' })
    tools = document.body.appendChild(document.createElement('div'))
    root = createRoot(tools)
    root.render(
      <SdkThemeProvider>
        <Workbench play={play} />
      </SdkThemeProvider>,
    )
    await expect.poll(() => buttonOf('保存')).toBeTruthy()
  })
  afterEach(() => {
    root.unmount()
    tools.remove()
    player.close()
  })
}

/** Selects the text. */
export function chooseTitle(): TextModel {
  const { stage, editor } = host()
  const id = editor.element.common.transformXmlId2ModelId('title')!
  stage.setActiveElements([id])
  return editor.stage.getElementModel(id) as unknown as TextModel
}

export const buttonOf = (caption: string) =>
  [...tools.querySelectorAll('button')].find(({ textContent }) => textContent === caption)

/** A button takes a moment to see that there is something for it to do. */
export async function press(caption: string) {
  await expect.poll(() => buttonOf(caption)?.disabled).toBe(false)
  buttonOf(caption)!.click()
}

/** Chooses an entry of a tool's menu, and waits for the new element. */
export async function insert(tool: string, entry: string) {
  const offered = () =>
    [...document.querySelectorAll<HTMLElement>('[role="menuitem"], [aria-label]')].find(({ ariaLabel, textContent }) =>
      [ariaLabel, textContent].includes(entry),
    )
  await press(tool)
  await expect.poll(offered).toBeTruthy()
  offered()!.click()
  const { selectionService } = serviceAccessor
  await expect.poll(() => selectionService.getSelectedElements().length).toBe(1)
  // For as long as the menu fades away, Escape is for it.
  await expect.poll(() => offered()?.checkVisibility({ visibilityProperty: true }) ?? false).toBe(false)
  return selectionService.getSelectedElements()[0]
}

/** For presses on slides and what is on them: the pictures of slides show the same words, at a time of their own. */
export const middleOf = (element: Element) => {
  const { x, y, width, height } = element.getBoundingClientRect()
  return { x: x + width / 2, y: y + height / 2 }
}

export const status = () => tools.querySelector('[role="status"]')?.textContent
