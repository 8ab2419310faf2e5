/*
 * Wraps the requests for classical works, poets and the teacher's own poems in typed methods.
 * Reading goes mostly through `get` and `getList`, which share the path of the classical service;
 * the own poems lie under `component` and are requested directly. Missing lists come back as empty
 * ones, while failures are left to the caller.
 */
import { requestData } from '../../../courseware/requests/requestData'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { CoursewareComponentType } from '../../../kernel/ids/ICoursewareComponentService'
import { IStorageService } from '../../../kernel/ids/IStorageService'
import type { ClassicalWork, Poet } from './ClassicalWork'
import type { MyPoetryItem } from './myPoetry'

export interface SchoolGrade {
  grade: string
  stage: string
  /** Ids of its works, separated by commas. */
  worksRange: string
  isDeleted?: boolean
}

const json = { 'Content-Type': 'application/json' }
const component = '/orvu/api/v1/courseware/component'

const get = <Data>(path: string, params?: Record<string, unknown>) =>
  requestData<Data>({ method: 'GET', url: `/orvu/api/v1/classical/${path}`, params })

/** Lists come with their entries in `content`. */
const getList = async <Entry>(path: string, params: Record<string, unknown>): Promise<Entry[]> =>
  (await get<{ content?: Entry[] }>(path, params)).content ?? []

/** The courseware service's classical works, and the poems that the teacher keeps there. All calls may reject. */
export const classicalWorksApi = {
  async getGradeWorksRange(): Promise<SchoolGrade[]> {
    const grades = await getList<SchoolGrade>('gradeWorksRange', { version: 2, index: 0, pagesize: 100 })
    // Grades that are deleted or have no works are left out, so callers can rely on a filled
    // `worksRange`.
    return grades.filter(({ worksRange, isDeleted }) => worksRange && !isDeleted)
  },

  // The ids are sent as a bare JSON array, and the answer is the list itself, not wrapped in
  // `content`.
  getByWorksIds: (workIds: string[]) =>
    requestData<ClassicalWork[]>({
      method: 'POST',
      url: '/orvu/api/v1/classical/getByWorksIds',
      headers: json,
      data: workIds,
    }),

  selectAuthors: ({ keywords = '', dynasty = '' }) =>
    getList<Poet>('authorSelect', { name: keywords, dynasty, pagesize: 100 }),

  // Works are found either by title, with a limit given by the caller, or by poet and dynasty
  // together.
  selectWorks: (query: { title: string; pagesize: number } | { author: string; dynasty: string }) =>
    getList<ClassicalWork>('worksSelect', query),

  getDynasties: () => get<{ dynasty: string }[]>('dynasty'),

  // The answer has the same shape as for `getList`, but that one can't be used because its path is
  // fixed to the classical service. One page of 100 is requested.
  async getMyPoetryGroupList(): Promise<MyPoetryItem[]> {
    const { content } = await requestData<{ content?: MyPoetryItem[] }>({
      method: 'GET',
      url: `${component}/group/list`,
      params: { index: 0, pagesize: 100, type: CoursewareComponentType.ClassicalWork },
    })
    return content ?? []
  },

  async renameMyPoetry(uid: string, newName: string) {
    // Read at the time of the call, from the courseware that is open then. As the method is async,
    // a failure here also rejects instead of throwing.
    const { client_version: clientVersion } = orvuDepsContainer.get(IStorageService).currentCourseware
    const data = { uid, newName, clientVersion }
    await requestData({ method: 'POST', url: `${component}/rename`, headers: json, data })
  },

  async deleteMyPoetry(uid: string) {
    // The uid travels in the query, not in a body. The parameter is named for a list, but one poem
    // is deleted at a time.
    await requestData({ method: 'DELETE', url: `${component}/delete`, headers: json, params: { uidList: uid } })
  },
}
