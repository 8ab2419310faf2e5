/*
 * Runs the link and mask behaviour of drawn elements in a real browser. A test calls show, which
 * builds a stage in edit or play mode, adds one element and waits for a first rendering. After
 * that the test sends pointer input or changes the element's data and reads the result from the
 * page or from the kernel's services. The stage is shared through one module variable, so the
 * helpers work on whatever show opened last. What the page does with a delay is polled instead of
 * read once.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { IElementService } from '../../kernel/ids/IElementService'
import { IGroupService } from '../../kernel/ids/IGroupService'
import { IHyperlinkService } from '../../kernel/ids/IHyperlinkService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { pointer } from '../../testing/pointer'
import { testStage } from '../../testing/testStage'

let stage: ReturnType<typeof testStage>
afterEach(() => stage.close())

/**
 * The fields are spread after the default place, so a test may override x and y as well. The
 * element is added before the stage is shown, and the wait for a first rendering lets callers
 * measure and click right away.
 */
async function show(editMode: 'edit' | 'play', fields: SaveRecord) {
  stage = testStage({ editMode })
  const element = stage.kernel.addElement({ x: 200, y: 100, ...fields })
  stage.show()
  stage.takePointer()
  await expect.poll(() => stage.rendered.mock.calls.length).toBeGreaterThan(0)
  return element
}

const find = <Found extends Element = HTMLElement>(selector: string) => document.querySelector<Found>(selector)
/** The middle of the element, moved by some pixels. */
function middle(dx = 0) {
  // Measured anew at each call, in pixels of the window, so the point stays right when the slide
  // is drawn at another size than its own.
  const { x, y, width, height } = find('.orvu-element-position')!.getBoundingClientRect()
  return { x: x + width / 2 + dx, y: y + height / 2 }
}

test('a click of the pointer follows a link while playing, a drag does not, nor one on a linked word', async () => {
  const { ctrlElement } = await show('play', { hyperlink: 'qzaction://SlideJump?slideId=stored-3' })
  const { getCurrSlideIndex } = stage.kernel.get(IStageService)
  // Taken off its service, the method would lose its this, so it is bound again.
  const index = getCurrSlideIndex.bind(stage.kernel.get(IStageService))
  // Five pixels of movement already count as a drag, so the slide stays at index 0. The four
  // pixels further down still pass as a click.
  await pointer.dragAlong([middle(), middle(5)])
  expect(index()).toBe(0)
  const isOnLinkedWord = vi.spyOn(ctrlElement, 'containsInnerHyperlink').mockReturnValue(true)
  await pointer.click(middle())
  expect(index()).toBe(0)
  // Without this the last gesture would also count as one on a linked word and show nothing about
  // the distance.
  isOnLinkedWord.mockRestore()
  await pointer.dragAlong([middle(), middle(4)])
  // Indexes count from 0, so the slide stored-3 is at index 2.
  expect(index()).toBe(2)
})

test('of a linked group and its linked member, a click with the main button follows the member’s link', async () => {
  const linkTo = (slide: number) => ({ hyperlink: `qzaction://SlideJump?slideId=stored-${slide}` })
  // The order in the array matters: show has to finish first, because it creates the stage whose
  // kernel takes the second element.
  const [member, other] = [await show('play', linkTo(2)), stage.kernel.addElement({ x: 600, y: 100 })]
  const { get } = stage.kernel
  get(IGroupService).group([member.id, other.id])
  // After grouping, the slide's first element is the group. It gets slide 3 while its member has
  // slide 2, so the address in the call tells whose link was followed.
  get(IModelService).getModelSync(get(ISlideService).getElementIds()[0])!.data.merge(linkTo(3))
  const followed = vi.spyOn(get(IHyperlinkService), 'handleHyperlinkAction').mockResolvedValue()
  // Hides the outer find on purpose: one position box inside another is a member in its group,
  // while the outer helper would return the group's own box.
  const find = () => document.querySelector('.orvu-element-position .orvu-element-position')
  await expect.poll(find).toBeTruthy()
  await userEvent.click(find()!, { button: 'right' })
  expect(followed).not.toHaveBeenCalled()
  await userEvent.click(find()!)
  // Exactly one call with the member's address: the right click added none, and the group didn't
  // follow its own link on top.
  expect(followed.mock.calls).toEqual([[linkTo(2).hyperlink]])
  vi.spyOn(member.ctrlElement, 'containsInnerHyperlink').mockReturnValue(true)
  await userEvent.click(find()!)
  // Still the one call from before, so the click on a linked word inside the member added nothing.
  expect(followed).toHaveBeenCalledOnce()
})

test('a click on the sign of a link follows it once', async () => {
  await show('play', { hyperlink: 'qzaction://Http?url=example.com' })
  const followed = vi.spyOn(stage.kernel.get(IHyperlinkService), 'handleHyperlinkAction').mockResolvedValue()
  await userEvent.click(find('.hyperlink-img')!)
  // The sign lies on an element that follows its link when clicked too, so one click could
  // otherwise count twice.
  expect(followed).toHaveBeenCalledOnce()
})

test('the editor keeps a target for each kind of link, and wants an address', async () => {
  const element = await show('edit', { hyperlink: 'qzaction://SlideJump?slideId=stored-3' })
  const open = () => stage.kernel.get(IHyperlinkService).fireOpenHyperlinkModal(element.id)
  const tooltip = async () => {
    // Leaving first makes every poll enter the sign afresh. A pointer that rests on it would cause
    // no new enter event.
    await userEvent.unhover(find('.hyperlink-img')!)
    await userEvent.hover(find('.hyperlink-img')!)
    return find('.hyperlink-tooltip')?.textContent
  }
  await expect.poll(tooltip).toContain('前往页面 3')
  open()
  await expect.element(page.getByText('当点击时触发')).toBeVisible()
  expect(find('.ant-select')!.textContent).toBe('3')
  await userEvent.click(page.getByText('网站链接'))
  await userEvent.click(page.getByText('确定'))
  // Confirming without an address shows the error and leaves the dialog open, which is why the
  // next clicks go on in the same dialog.
  expect(find('.error-tip')!.textContent).toBe('请输入网址')
  await userEvent.click(page.getByText('课件页面'))
  await userEvent.click(page.getByText('确定'))
  // Slide 3 survived the change to the other kind of link and back.
  expect(element.data.get('hyperlink')).toBe('qzaction://SlideJump?slideId=stored-3')
  await expect.poll(() => find('#input-hyperlink')).toBeNull()

  open()
  await userEvent.click(page.getByText('网站链接'))
  await userEvent.fill(page.getByPlaceholder('请输入网址'), ' example.com ')
  // Escape with an unsaved address brings up a question. Choosing to go on editing returns to the
  // form with the text still in it, and the spaces around it are gone once it is stored.
  await userEvent.keyboard('{Escape}')
  await userEvent.click(page.getByRole('button', { name: '继续编辑' }))
  await userEvent.click(page.getByText('确定'))
  expect(element.data.get('hyperlink')).toBe('qzaction://Http?url=example.com')
  await expect.poll(tooltip).toContain('打开网页')
})

/** Whether the pointer meets the element's content at that place, in its own units. */
function isShown(x: number, y: number) {
  const box = find('.orvu-element-position')!
  const corner = box.getBoundingClientRect()
  // An element 100 wide that is drawn 50 pixels wide gives 0.5, so x = 20 is looked up 10 pixels
  // from its left edge. Parts cut off by a clip path don't take the pointer, so elementFromPoint
  // finds something else there.
  const scale = corner.width / box.offsetWidth
  const content = find('.element-mask')!
  return content.contains(document.elementFromPoint(corner.x + x * scale, corner.y + y * scale))
}

test('a masked element shows only what was revealed, and its mask grows with it', async () => {
  const element = await show('play', { width: 100, height: 100, hasMask: true })
  const mask = find('.element-mask')!
  // Nothing is revealed yet, so the content is invisible and the dashed frame stands in its place.
  expect(getComputedStyle(mask.firstElementChild!).visibility).toBe('hidden')
  expect(mask.style.backgroundImage).toContain('svg')

  element.data.set('maskClipPath', 'M10,10 L30,10 L30,40 L10,40Z')
  await expect.poll(() => [isShown(20, 20), isShown(40, 20)]).toEqual([true, false])
  // Doubling the width moves the revealed strip from 10–30 to 20–60. So 55 is inside, 65 is past
  // its end, and 15, which was inside before, is now left of it.
  stage.kernel.get(IElementService).updateSize(element.id, { width: 200, height: 100 })
  await expect.poll(() => [isShown(55, 20), isShown(65, 20), isShown(15, 20)]).toEqual([true, false, false])
})

test('masked regions are cut out and outlined until one of them is touched', async () => {
  // Two squares with a gap from x = 40 to 60. The points at 50,20 and 20,60 lie outside both and
  // stay visible.
  const regions = ['M0,0 L40,0 L40,40 L0,40Z', 'M60,0 L100,0 L100,40 L60,40Z']
  const element = await show('play', { width: 100, height: 100, hasMask: true, originMaskClipPath: regions })
  const outlines = () => document.querySelectorAll('.orvu-mask-outlines path').length
  expect([isShown(20, 20), isShown(50, 20), isShown(80, 20), isShown(20, 60), outlines()]).toEqual([
    false,
    true,
    false,
    true,
    2,
  ])
  // The revealed square lies within the first region, so that one loses its outline and the second
  // keeps its own.
  element.data.set('maskClipPath', 'M10,10 L30,10 L30,30 L10,30Z')
  await expect.poll(outlines).toBe(1)
  stage.kernel.get(IElementService).updateSize(element.id, { width: 200, height: 100 })
  // The second region began at x = 60, and twice the width puts it at 120. The stored path is
  // rewritten when the resize ends, hence the poll.
  await expect.poll(() => element.data.get('originMaskClipPath')?.[1]).toMatch(/^M120,0/i)
})
