/*
 * Builds the record of a poem page from a work of the service or from an existing page. The work's
 * text is split into lines, and each line becomes an editor with its own rich text, width and
 * empty marks. Lists that a page brings along are kept instead of being made anew, so masks and
 * annotations survive. The fields about the work, its skin and its size are then put around these
 * lists.
 */
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { uuid } from '../../../kernel/utils/uuid'
import { colorBrushCreator } from '../../../model/brushes'
import { ElementSaveInfoCreator } from '../../../save-info/elements/ElementSaveInfoParser'
import type { ClassicalWork } from '../works/ClassicalWork'
import { encyclopediaAddress } from '../works/encyclopediaAddress'
import { measurePoetryLineWidth } from './measurePoetryLineWidth'
import {
  ClassicalWorksState,
  isTranslation,
  poemEditorNames,
  type PoemEditorLists,
  type PoemEditorName,
  type PoemLine,
  type PoemPageRecord,
} from './PoemRecord'
import { getEditorMaxWidth, getPoemElementSize } from './poemSizes'
import { createPoetryRichText } from './poemText'
import { getSkinIndex, poetrySkins } from './poetrySkins'

/** A work of the service, or a page that was made of one. */
export type PoemSource = Partial<Omit<ClassicalWork, 'kind'> & PoemPageRecord>

export const noTranslation = '暂无翻译'

/**
 * Windows line ends are turned into plain ones, so no line keeps a trailing carriage return.
 */
const splitLines = (text: string) => text.replace('\n\n', '\n').replaceAll('\r\n', '\n').split('\n')

function createLine(name: PoemEditorName, line: string, isVerse: boolean): PoemLine {
  // Translations are smaller than the original and have the theme colour of the first skin,
  // whatever skin the page gets.
  const look = isTranslation(name)
    ? { fontSize: 36, foreground: poetrySkins[0].themeBrush }
    : { fontSize: 42, foreground: 'rgba(70,70,70, 1)' }
  // Verse loses its whitespace and prose gets an indent of four spaces. Only the original lines of
  // verse are measured; the others take the full width of their list.
  return {
    _type: 'ClasssiWorksEditorSaveInfo',
    annotationData: [],
    maskData: [],
    editorWidth: isVerse && name === 'editors' ? measurePoetryLineWidth(line) : getEditorMaxWidth(name),
    richText: createPoetryRichText({
      text: isVerse ? line.replaceAll(/\s/g, '') : `    ${line}`,
      lineSpace: 2,
      ...look,
    }),
  }
}

/** Lists that the page has already only have to fit the slide. */
function createEditorLists(work: PoemSource): PoemEditorLists {
  const lists: Partial<PoemEditorLists> = {}
  let lineCount = 0
  for (const name of poemEditorNames) {
    const present = work[name]
    if (present?.length) {
      const maxWidth = getEditorMaxWidth('editors')
      // Narrower lines keep their width, as this only lowers it: 5000 becomes 1020 on a slide of
      // 1280.
      lists[name] = present.map((line) => ({ ...line, editorWidth: Math.min(line.editorWidth, maxWidth) }))
      continue
    }
    // A missing content still gives one line, an empty one, because splitting an empty string
    // yields one item.
    const lines = splitLines(isTranslation(name) ? work.translation || noTranslation : (work.content ?? ''))
    // The count has to be known before the translations come up, so 'editors' must precede them in
    // poemEditorNames.
    if (name === 'editors') lineCount = lines.length
    // Keeps a short translation level with the original: 4 lines against 2 add two placeholders.
    // Extra translation lines stay.
    while (lines.length < lineCount) lines.push(noTranslation)
    lists[name] = lines.map((line) => createLine(name, line, work.kind === 'shi'))
  }
  return lists as PoemEditorLists
}

/** The fields of a page about the work, which fills the current slide. */
export function buildClassicalWorkRecord(work: PoemSource) {
  // An unknown id gives index -1, which is undefined in the array, so the first skin steps in.
  const skin = poetrySkins[getSkinIndex(work.backgroundId)] ?? poetrySkins[0]
  const { title = '', author = '', dynasty = '', kind = '', content = '', translation = '', wiki = '' } = work
  return {
    _type: 'ClassicalWorkElement',
    id: uuid(),
    x: 20,
    y: 0,
    ...getPoemElementSize(),
    isLocked: true,
    title,
    author,
    dynasty,
    kind,
    content,
    translation,
    wiki,
    authorWiki: encyclopediaAddress(author),
    authorIntroduction: work.authorIntroduce || work.authorIntroduction || '',
    worksIntroduction: work.introduce || work.worksIntroduction || '',
    workId: work.workId,
    componentId: work.componentId,
    componentName: work.componentName,
    classicalWorksState: ClassicalWorksState.OriginalText,
    isTitleIntroductionShow: false,
    isAnthorIntroductionShow: false,
    audio: false,
    backgroundId: skin.backgroundId,
    themeBrush: colorBrushCreator(skin.themeBrush),
    keyPointBrush: colorBrushCreator(skin.keyPointBrush),
    ...createEditorLists(work),
  } satisfies PoemPageRecord & SaveRecord
}

/**
 * The page's fields come last so that they win over the general ones of an element.
 */
export const classicalWorkElementCreator = async (work: PoemSource): Promise<SaveRecord> => ({
  ...ElementSaveInfoCreator(work),
  ...buildClassicalWorkRecord(work),
})
