import { createHash } from 'node:crypto'
import type { Routes } from '../frame/routes'
import { makePng, type Rgb } from '../png'
import { poets, works } from './classicalWorksData'
import type { Courseware } from './coursewareStore'
import { wordReading } from './demoMedia'

const stages = {
  小学: ['一年级', '二年级', '三年级', '四年级', '五年级', '六年级'],
  初中: ['七年级', '八年级', '九年级'],
  高中: ['高一', '高二', '高三'],
}
const grades = Object.entries(stages).flatMap(([stage, names]) => names.map((grade) => ({ stage, grade })))

const recitationKey = (title: string) => `recitation/${title}`

const described = works.map((work, index) => {
  const { dynasty, introduce: authorIntroduce } = poets[work.author]
  const id = `work-${index + 1}`
  return {
    ...work,
    id,
    workId: id,
    dynasty,
    authorIntroduce,
    content: work.content.join('\n'),
    translation: work.translation.join('\n'),
    wiki: `https://zh.wikipedia.org/wiki/${work.title}`,
    fileKey: recitationKey(work.title),
    version: 1,
  }
})

const listed = <Item>(content: Item[]) => ({ content })
const idsOfGrade = (grade: string) => described.filter((work) => work.grade === grade).map(({ id }) => id)

/** A small shelf of classical works, and the poems that teachers have made themselves. */
export const classicalWorksRoutes = (components: Map<string, Courseware>): Routes => ({
  'GET /orvu/api/v1/classical/gradeWorksRange': () =>
    listed(
      grades.map(({ grade, stage }) => ({
        grade,
        stage,
        worksRange: idsOfGrade(grade).join(','),
        isDeleted: false,
      })),
    ),
  'POST /orvu/api/v1/classical/getByWorksIds': ({ body }) => described.filter(({ id }) => body.includes(id)),
  'GET /orvu/api/v1/classical/worksSelect': ({ query: { title = '', author = '', dynasty = '', pagesize = 100 } }) =>
    listed(
      described
        .filter((work) => work.title.includes(title) && work.author.includes(author) && work.dynasty.includes(dynasty))
        .slice(0, Number(pagesize)),
    ),
  'GET /orvu/api/v1/classical/authorSelect': ({ query: { name = '', dynasty = '', pagesize = 100 } }) =>
    listed(
      Object.entries(poets)
        .filter(([poet, details]) => poet.includes(name) && details.dynasty.includes(dynasty))
        .slice(0, Number(pagesize))
        .map(([poet, details]) => ({ id: `poet-${poet}`, name: poet, ...details })),
    ),
  'GET /orvu/api/v1/classical/dynasty': () =>
    [...new Set(Object.values(poets).map(({ dynasty }) => dynasty))].map((dynasty) => ({ dynasty })),

  'GET /orvu/api/v1/courseware/component/group/list': ({ query }) =>
    listed([...components.values()].filter(({ type }) => type === Number(query.type)).toReversed()),
  'POST /orvu/api/v1/courseware/component/rename': ({ body }) => {
    const component = components.get(body.uid)
    if (component) component.name = body.newName
  },
  'DELETE /orvu/api/v1/courseware/component/delete': ({ query }) => {
    for (const uid of query.uidList.split(',')) components.delete(uid)
  },
})

/** One tint for each look of a page. */
const papers: Record<string, Rgb> = {
  11: [120, 18, 34],
  12: [18, 113, 145],
  13: [0, 107, 59],
  21: [135, 15, 22],
  22: [75, 36, 117],
  23: [125, 64, 0],
  31: [21, 78, 164],
  32: [132, 46, 31],
  33: [0, 108, 102],
}
const backgroundKey = (look: string, environment: string) =>
  `vellorax5_public/${createHash('md5').update(`poetry-${look}-${environment}`).digest('hex')}`

/** Three ranges of hills on old paper, in a breath of the tint. */
const drawPaper = (tint: Rgb) =>
  makePng(1280, 720, (x, y) => {
    const hills = [
      [600, 40, 170],
      [640, 30, 120],
      [680, 16, 90],
    ].filter(([top, height, length]) => y > top + height * Math.sin(x / length + top)).length
    const strength = 0.03 + 0.07 * hills
    const [red, green, blue] = tint
    const mix = (paper: number, ink: number) => Math.round(paper + (ink - paper) * strength)
    return [mix(252, red), mix(248, green), mix(238, blue)]
  })

/** The files behind the keys that works and their pages name. */
export function classicalWorksFile(key: string): Uint8Array | undefined {
  const work = works.find(({ title }) => recitationKey(title) === key)
  if (work) return wordReading(work.content[0], 'male')
  const paper = Object.entries(papers).find(([look]) =>
    ['production', 'development'].some((environment) => backgroundKey(look, environment) === key),
  )
  return paper && drawPaper(paper[1])
}
