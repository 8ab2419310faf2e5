import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { CoursewareComponentType, ICoursewareComponentService } from '../../../kernel/ids/ICoursewareComponentService'
import { IStorageService } from '../../../kernel/ids/IStorageService'
import type { PoemPageRecord } from '../records/PoemRecord'
import type { Poet } from './ClassicalWork'
import { classicalWorksApi } from './classicalWorksApi'

/** One of the teacher's own poems, as the courseware service lists it. */
export interface MyPoetryItem {
  uid: string
  name: string
  /** A JSON text with `Title`, `Author` and `Dynasty`. */
  extraInfo?: string
}

/** An own poem among the works of others. Its text is read when it is needed. */
export interface MyPoetryWork {
  isMyPoetry: true
  uid: string
  title: string
  author: string
  dynasty: string
}

function toMyPoetryWork({ uid, name, extraInfo }: MyPoetryItem): MyPoetryWork {
  let extra: { Title?: string; Author?: string; Dynasty?: string } = {}
  try {
    extra = JSON.parse(extraInfo || '{}') ?? {}
  } catch {
    // The poem can still be found and inserted under its name.
  }
  const { Title = name, Author = '', Dynasty = '' } = extra
  return { isMyPoetry: true, uid, title: Title, author: Author, dynasty: Dynasty }
}

export const listMyPoetry = async () => (await classicalWorksApi.getMyPoetryGroupList()).map(toMyPoetryWork)

/** The own poems with the words in their titles, and the poets of those that name one with these words. */
export async function searchMyPoetry(keywords: string): Promise<{ workList: MyPoetryWork[]; authorList: Poet[] }> {
  const poems = await listMyPoetry()
  return {
    workList: poems.filter(({ title }) => title.includes(keywords)),
    authorList: poems
      .filter(({ author }) => author.includes(keywords))
      .map(({ uid, author, dynasty }) => ({ id: uid, name: author, dynasty })),
  }
}

export const getMyPoetryByPoet = async (poet: Poet): Promise<MyPoetryWork[]> =>
  (await listMyPoetry()).filter(({ author, dynasty }) => author === poet.name && dynasty === poet.dynasty)

/** The page of an own poem. Nothing when it can't be opened. */
export async function loadMyPoetryElement({ uid, title }: MyPoetryWork): Promise<PoemPageRecord | undefined> {
  const opened = await orvuDepsContainer.get(ICoursewareComponentService).open(uid)
  const element = opened.isSuccess ? opened.storageModel.slides[0]?.elements?.[0] : undefined
  return element && { ...element, componentId: uid, componentName: title }
}

/** Keeps a page among the teacher's own poems. `slide` gives its surroundings; by default it is the first one. */
async function upload(element: PoemPageRecord, componentId?: string, slide?: SaveRecord) {
  const { title, author, dynasty } = element
  const surroundings = slide ?? orvuDepsContainer.get(IStorageService).currentStorageModel?.slides[0]
  return orvuDepsContainer.get(ICoursewareComponentService).create({
    componentName: title,
    componentType: CoursewareComponentType.ClassicalWork,
    extraInfo: { Title: title, Author: author, Dynasty: dynasty },
    slides: [{ ...surroundings, elements: [element] }],
    componentId,
  })
}

export const MyPoetryUploader = {
  createMyPoetry: (element: PoemPageRecord, slide?: SaveRecord) => upload(element, undefined, slide),

  /** Puts the page in the place of the own poem that it came from, if it came from one. */
  async overridePoetry(element: PoemPageRecord, slide?: SaveRecord) {
    if (!element.componentId) return undefined
    return upload(element, element.componentId, slide)
  },
}
