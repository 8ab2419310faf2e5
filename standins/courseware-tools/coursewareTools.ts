/*
 * Serves the pages, pictures, sounds, films and scripts that coursewares load, all from one route
 * table that `createCoursewareTools` hands to a `StandIn`. Pages without parameters are built
 * beforehand and sent as they are; those that depend on an id or a name are built for the call.
 * Films go out by byte range, and pictures are drawn as SVG and sent as PNG. The one state is the
 * list of usage reports: a report gets into it when its signature fits, and `GET /reports` gives
 * the list back.
 */
import { wordReading } from '../courseware/demoMedia'
import { byteRange } from '../frame/byteRange'
import { Control } from '../frame/control'
import { type Call, Reply, type Routes } from '../frame/routes'
import { StandIn } from '../frame/standIn'
import { films } from '../media/films'
import { activityPage } from './activityPage'
import { contestPage } from './contestPage'
import { dictationPage } from './dictationPage'
import { drawingPage, drawingPicture } from './drawingPage'
import { experimentListPage, experimentPage, experimentPicture } from './experimentPages'
import { questionBankPage } from './questionBankPage'
import { remoteEntries, remotePart } from './remoteComponent'
import { videoListPage } from './videoListPage'

const emptyPicture = Buffer.from('R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==', 'base64')

/**
 * Gives back a function, not a reply, so that it can stand in the route table as it is. Routes
 * that compute their text call the result at once, hence their trailing `()`.
 */
const answerWith = (type: string, text: string) => () =>
  new Reply(200, Buffer.from(text), { 'content-type': `${type};charset=utf-8` })

/** Coursewares keep some of the pictures, and other programs may not know SVG. */
async function png(svg: string) {
  // Loaded when a picture is first asked for, so a run without pictures does not need `sharp`.
  const { default: sharp } = await import('sharp')
  return new Reply(200, await sharp(Buffer.from(svg)).png().toBuffer(), { 'content-type': 'image/png' })
}

/** In parts, so that players can go to any place. */
function filmReply({ params, request }: Call) {
  const id = params.file.replace(/\.mp4$/, '')
  // `hasOwn` keeps inherited names such as `constructor` from counting as films.
  if (!Object.hasOwn(films, id)) return new Reply(404)
  const { bytes } = films[id as keyof typeof films]
  const { from, to, isPart, isMissing } = byteRange(request, bytes.length)
  if (isMissing) return new Reply(416, undefined, { 'content-range': `bytes */${bytes.length}` })
  // `to` is the last byte itself while `subarray` stops before its end, so 0 to 99 sends 100
  // bytes. For a whole film the spread adds no header.
  return new Reply(isPart ? 206 : 200, bytes.subarray(from, to + 1), {
    'content-type': 'video/mp4',
    'accept-ranges': 'bytes',
    ...(isPart && { 'content-range': `bytes ${from}-${to}/${bytes.length}` }),
  })
}

interface Options {
  /** What clients sign their reports with. */
  salt?: string
  multiplier?: number
}

/**
 * The web sites that coursewares reach beside their own service: the maker's tool pages, the platform of activities,
 * element types to load at run time below `/components/`, and the service that counts how the editor is used.
 */
export function createCoursewareTools({ salt = '', multiplier = 31 }: Options = {}) {
  const reports: unknown[] = []

  // Rolls over the UTF-16 units in 32-bit numbers: `Math.imul` and `| 0` wrap an overflow, so the
  // result can be negative. With 31, "ab" gives 97 * 31 + 98 = 3105; an empty text gives 0.
  const signatureOf = (text: string) =>
    Array.from({ length: text.length }, (_, index) => text.charCodeAt(index)).reduce(
      (hash, unit) => (Math.imul(hash, multiplier) + unit) | 0,
      0,
    )

  const routes: Routes = {
    'GET /extend/dictationVChinese': answerWith('text/html', dictationPage),
    'GET /extend/videoList': answerWith('text/html', videoListPage),
    'GET /embedpc3/simulation': answerWith('text/html', experimentListPage),
    'GET /embedpc3/experiments/:name': ({ params }) => answerWith('text/html', experimentPage(params.name))(),
    'GET /embedpc3/pictures/:name': ({ params }) => png(experimentPicture(params.name)),
    'GET /embedpc3/cola': answerWith('text/html', drawingPage('board')),
    'GET /embedpc3/drawing': ({ query }) => png(drawingPicture(query.lines)),
    'GET /extensions/physical-map/preparing': answerWith('text/html', drawingPage('diagram')),
    'GET /extensions/question-bank': answerWith('text/html', questionBankPage),
    'GET /activity/:id': answerWith('text/html', activityPage),
    'GET /create/preview/:id': ({ params }) => {
      const page = contestPage(params.id)
      return page ? answerWith('text/html', page)() : new Reply(404)
    },
    'GET /media/films/:file': filmReply,
    'GET /media/readings/:voice/:word': ({ params }) =>
      new Reply(200, Buffer.from(wordReading(params.word, params.voice)), { 'content-type': 'audio/wav' }),
    'GET /components/:form/remoteEntry.js': ({ params }) =>
      answerWith('text/javascript', remoteEntries[params.form as keyof typeof remoteEntries])(),
    'GET /components/:form/card.js': answerWith('text/javascript', remotePart),
    'GET /agent/api/web/v2/report': ({ request, query }) => {
      // The signature covers the raw query, still percent-encoded, up to the last `&sign=`:
      // `?body=1&sign=5` gives `body=1`. Decoding it first would change the hash. Without such a
      // part `signed` is undefined and the call ends in 403.
      const [, signed] = /\?(.*)&sign=/.exec(request.url!) ?? []
      if (signed === undefined || query.sign !== String(signatureOf(signed + salt))) return new Reply(403)
      reports.push(JSON.parse(query.body))
      return new Reply(200, emptyPicture, { 'content-type': 'image/gif' })
    },
    'GET /reports': () => reports,
  }
  return new StandIn({ name: 'courseware-tools', routes }, new Control())
}
