/*
 * Works word cards and vocabulary pages with pointer and keys in a browser, and compares the
 * model, the DOM and the undo history. Tests open their element through `show`, which keeps the
 * stage in a shared variable for later service lookups and for the `afterEach` that closes it.
 * `pointOf` and `click` wait for a target before they use its position. Many tests undo what they
 * did and count the steps, because one action of the user has to be one step.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { pointer } from '../../testing/pointer'
import { pointerStage } from '../../testing/pointerStage'
import { press } from '../../text-engine/testing/editorFixture'
import type { RichText } from '../../text-layer/RichText'
import { textEditorManager } from '../../text-layer/textEditorManager'
import { VocabularyPageComponent } from '../vocabulary/VocabularyPageComponent'
import type { VocabularyPageController } from '../vocabulary/VocabularyPageController'
import { EnglishWordCardComponent } from './card/EnglishWordCardComponent'
import { createContentRichText } from './content/contentTexts'
import type { WordElementModel } from './content/WordElementModel'
import { vocabularyPageEvents } from './vocabularyPageEvents'
import { defaultResourcePattern, EnglishWordContentType, highlightColor } from './wordContent'

const { PHRASE, SEMANTIC, SENTENCE } = EnglishWordContentType

let stage: Awaited<ReturnType<typeof pointerStage>>
afterEach(() => stage.close())

/**
 * `element` is spread after the common fields, so a test can replace any of them, as those about a
 * Chinese text do with `resourcePattern`. The word stays "happy" unless it is given.
 */
async function show(element: SaveRecord, mode: 'edit' | 'play' = 'edit') {
  const common = { word: 'happy', pronounceSource: {}, resourcePattern: defaultResourcePattern, synonym: [] }
  stage = await pointerStage(mode, [{ ...common, ...element }], [EnglishWordCardComponent, VocabularyPageComponent])
  const model = stage.elements[0] as WordElementModel
  const history = stage.get(IHistoryService)
  return {
    model,
    history,
    // These are functions so that each call reads the present state, not that of the moment when
    // the stage was opened.
    steps: () => history.getUndoStackLength(),
    texts: (type: EnglishWordContentType) => model.ctrlElement.getTexts(type).map(({ text }) => text),
    size: () => [model.data.get('width'), model.data.get('height')],
  }
}

const sentence = (translation: string) => ({ _type: 'SentenceInfo', sentence: '', translation })

const showCard = (currentContentType: EnglishWordContentType) =>
  show({
    _type: 'EnglishWordCard',
    x: 50,
    y: 50,
    currentContentType,
    phrases: [{ _type: 'PhrasesInfo', phrase: '', translation: 'happy end    完' }],
    sentences: [sentence('One.'), sentence('Two.'), sentence('Three.')],
  })

/** The middle of what has the text or the label, or the selector's first match. */
async function pointOf(name: string) {
  // A button with the label or title wins over a selector. `\W` also matches Chinese characters,
  // so a label such as "完成" reaches `querySelector` too while its button is absent; there it
  // counts as a tag name that matches nothing, and the poll goes on. "none" does the same for
  // names that begin with an ASCII letter.
  const find = () =>
    [...document.querySelectorAll('button')].find((button) => [button.textContent, button.title].includes(name)) ??
    document.querySelector(/^\W/.test(name) ? name : 'none')
  await expect.poll(find).toBeTruthy()
  const { x, y, width, height } = find()!.getBoundingClientRect()
  return { x: x + width / 2, y: y + height / 2 }
}
const click = async (name: string) => pointer.click(await pointOf(name))

/**
 * Gives the runs one by one, since a highlighted stretch may be split into several; the caller
 * joins them.
 */
const highlightedText = ({ textLines }: RichText) =>
  textLines
    .flatMap(({ textRuns }) => textRuns)
    .filter(({ foreground }) => (foreground as { color?: string }).color === highlightColor)
    .map(({ text }) => text)

test('a double-click edits a text where it is clicked, and each edit is one step', async () => {
  const { model, texts, steps, history } = await showCard(PHRASE)
  await click('.orvu__word-text')
  // One click must not start editing; only the double-click below does.
  expect(model.data.get('isEditing')).toBe(false)
  const { x, y } = document.querySelector('.orvu__word-text')!.getBoundingClientRect()
  // Close to the left edge of the text, so the caret lands before "happy" and the typed characters
  // go to the front.
  await pointer.doubleClick({ x: x + 6, y: y + 25 })
  await expect.poll(() => textEditorManager.isAnyTextEditing()).toBe(true)
  // Lets timers that are already due run before the first key is pressed.
  await new Promise((resolve) => setTimeout(resolve))
  await press('a')
  await press('😀')
  await press(' ')
  // Three keys make two steps: "a" and the space count, while the emoji leaves neither text nor a
  // step.
  expect([texts(PHRASE), steps()]).toEqual([['a happy end    完'], 2])

  await click('完成')
  expect(textEditorManager.isAnyTextEditing()).toBe(false)
  // The highlight covers the phrase up to the four blanks, with the newly typed "a " in it, and
  // leaves out the translation "完".
  expect(highlightedText(model.ctrlElement.getTexts(PHRASE)[0]).join('')).toBe('a happy end')
  // Two undos empty the stack, so neither the end of editing nor the new highlight has added a
  // step of its own.
  history.undo()
  history.undo()
  expect([texts(PHRASE), steps()]).toEqual([['happy end    完'], 0])
})

test('sentences are added and deleted in one step each', async () => {
  const { model, texts, history } = await showCard(SENTENCE)
  await click('添加')
  await expect.poll(() => textEditorManager.isAnyTextEditing()).toBe(true)
  await press('x')
  expect(texts(SENTENCE)).toEqual(['One.', 'Two.', 'Three.', 'x'])
  // Deletes the second sentence while the fourth is still the one being typed, so the typed "x"
  // has to survive the removal.
  await click('.orvu__word-sentences li:nth-child(2) .delete')
  expect(texts(SENTENCE)).toEqual(['One.', 'Three.', 'x'])
  expect(model.data.get('sentences')).toHaveLength(3)
  // The three steps are, from the last to the first, the deletion, the typed "x" and the added
  // sentence. Undoing the addition also has to end the editing.
  for (let step = 0; step < 3; step++) history.undo()
  expect(texts(SENTENCE)).toEqual(['One.', 'Two.', 'Three.'])
  expect([model.data.get('isEditing'), history.getUndoStackLength()]).toEqual([false, 0])
})

test('a card follows its content, and keeps its scale when it is collapsed', async () => {
  const { model, size, history } = await showCard(SENTENCE)
  // `showCard` gives no width or height, so the test waits until the card has taken its size from
  // the content.
  await expect.poll(() => size()[0]).toBeGreaterThanOrEqual(400)
  const [width, height] = size()
  // Twice the size in both directions makes the scale 2, which the collapsed height shows below: 2
  // * 98 = 196.
  model.ctrlElement.resize(2 * width, 2 * height)
  const shownWidth = () => document.querySelector('.orvu__word-card')!.getBoundingClientRect().width
  await expect.poll(shownWidth).toBeCloseTo(2 * width)
  await click('收起')
  expect(size()[1]).toBe(2 * 98)
  await click('展开')
  expect(size()).toEqual([2 * width, 2 * height])
  // The first undo takes back the expanding and the second the collapsing. The resize is an
  // earlier step and stays, hence the doubled size at the end.
  history.undo()
  expect(size()[1]).toBe(2 * 98)
  history.undo()
  expect(size()).toEqual([2 * width, 2 * height])
})

test('a page can be selected only while one of its texts is edited', async () => {
  const text = { ...createContentRichText('glad'), _type: 'Semantic' }
  // A page takes its meanings as rich texts, unlike a card, which takes plain ones.
  const { model } = await show({ _type: 'VocabularyPage', width: 1280, height: 720, semantics: [text] })
  const selected = () => stage.get(ISelectionService).getSelectedElementIds()
  const focused: string[] = []
  const subscription = vocabularyPageEvents.onVocabularyPageFocusChanged(({ id }) => focused.push(id))
  // A single click on a text leaves the page unselected, although it hits the element.
  await click('.orvu__word-text')
  expect(selected()).toEqual([])
  await pointer.doubleClick(await pointOf('.orvu__word-text'))
  // The list of focused ids has exactly one entry, so starting to edit must fire the event once
  // and with this page's id.
  expect([selected(), focused]).toEqual([[model.id], [model.id]])
  const menu = model.ctrlElement.getContextMenuConfiguration()!.contextMenu
  expect(menu.map(({ key }) => key)).toEqual(['custom-copy', 'custom-paste', 'custom-cut'])

  // A click beside the texts ends the editing, and selection and context menu go with it.
  await click('.heading')
  expect([selected(), model.ctrlElement.getContextMenuConfiguration()]).toEqual([[], undefined])
  // The emitter belongs to the module and outlives the stage, so the listener has to be removed by
  // hand.
  subscription.dispose()
})

test('a host changes the picture behind a page in one step', async () => {
  const picture = 'data:image/gif;base64,R0lGODlhAQABAAAAACwAAAAAAQABAAA='
  const { fetch } = globalThis
  // Answers only the request for download links, with the picture under the first key that was
  // asked for. Everything else goes to the real `fetch`, which was kept before the stub took its
  // place.
  vi.stubGlobal('fetch', (url: string, init?: RequestInit) => {
    if (!url.includes('downloadUrl')) return fetch(url, init)
    const { keys } = JSON.parse(init!.body as string)
    return Promise.resolve(Response.json({ error_code: 0, data: { [keys[0]]: picture } }))
  })
  const { model, history } = await show({ _type: 'VocabularyPage', width: 1280, height: 720, backgroundIndex: 0 })
  const ctrlElement = model.ctrlElement as VocabularyPageController
  // Reads the page's index together with the slide's background, because the change has to reach
  // both.
  const look = () => [
    ctrlElement.getEditableProperty().backgroundIndex,
    Boolean(stage.get(ISlideService).getEditableProperty(['background']).background?.source),
  ]
  // The picture arrives only after a request, so the result is polled. One undo then has to bring
  // back index 0 and an empty background together.
  ctrlElement.setEditableProperty({ backgroundIndex: 3 })
  await expect.poll(look).toEqual([3, true])
  history.undo()
  expect([look(), history.getUndoStackLength()]).toEqual([[0, false], 0])
  vi.unstubAllGlobals()
})

for (const [name, type] of [
  ['a card', 'EnglishWordCard'],
  ['a page', 'VocabularyPage'],
])
  test(`undo brings back the English word that ${name} about a Chinese text has lost`, async () => {
    const text = createContentRichText('adj.  快乐的')
    // The same meaning in the form that each element stores: a rich text for the page, a plain
    // string for the card.
    const semantics = type === 'VocabularyPage' ? [{ ...text, _type: 'Semantic' }] : [{ semantic: text.text }]
    const { model, texts, history } = await show({
      _type: type,
      x: 50,
      y: 50,
      width: 1000,
      height: 600,
      semantics,
      resourcePattern: { _type: 'ResourcePattern', resourcePattern: 'Chinese', relativeText: '快乐' },
    })
    // Deleting the word empties its meaning as well. One empty text remains instead of an empty
    // list, and a single undo restores both.
    await click('.orvu__word-head .delete')
    expect([model.data.get('word'), texts(SEMANTIC)]).toEqual(['', ['']])
    history.undo()
    expect([model.data.get('word'), texts(SEMANTIC)]).toEqual(['happy', ['adj.  快乐的']])
  })

test('in a lesson a card about a Chinese text shows its English word also without a meaning', async () => {
  const resourcePattern = { _type: 'ResourcePattern', resourcePattern: 'Chinese', relativeText: '快乐' }
  // There is no meaning at all here, so the word in the heading can't depend on one. The
  // placeholder for a missing definition must stay out of a lesson.
  await show({ _type: 'EnglishWordCard', currentContentType: SEMANTIC, semantics: [], resourcePattern }, 'play')
  await expect.poll(() => document.querySelector('.orvu__word-head strong')?.textContent).toBe('happy')
  expect(document.body.textContent).not.toContain('暂无释义')
})

test('a page that was stored without phrases shows none, and takes some', async () => {
  // Neither the empty lists nor a content type that doesn't exist may keep the page from opening.
  const { model, texts } = await show({
    _type: 'VocabularyPage',
    width: 1280,
    height: 720,
    semantics: [],
    phrases: [],
    englishWordContentType: 'Unknown',
  })
  model.ctrlElement.showContent(PHRASE)
  await expect.poll(() => document.querySelector('.placeholder')?.textContent).toBe('双击输入词组')
  // Starts editing through the controller without a click, so a text to type into must be there
  // although none was stored.
  model.ctrlElement.updateEditingStatus(true)
  await expect.poll(() => textEditorManager.isAnyTextEditing()).toBe(true)
  await press('a')
  expect(texts(PHRASE)).toEqual(['a'])
})
