import { courseware } from '../../school'

interface ListedCourseware {
  uid: string
  /** What it opens. */
  cid: string
  name: string
  size: number
  updateTime: number
}

/** The newest, which the teacher works with. */
const current = courseware.map((one): ListedCourseware => ({ uid: one.cid, ...one }))

/** What has come together in some years. It opens the same demo coursewares. */
const earlier = Array.from({ length: 116 }, (_, index): ListedCourseware => {
  const { cid, name, size } = courseware[index % courseware.length]
  const lesson = Math.floor(index / courseware.length) + 2
  const updateTime = courseware.at(-1)!.updateTime - (index + 1) * 86_400
  return { uid: `${cid}-${lesson}`, cid, name: `${name} 第${lesson}课时`, size, updateTime }
})

const longestWaitMs = 2000

/** The teacher's coursewares. Of those that were changed the courseware service knows more, when it has an address. */
export async function listCourseware(serviceUrl?: string): Promise<ListedCourseware[]> {
  const newest = await Promise.all(
    current.map(async (first) => (serviceUrl && (await readChanged(first.cid, serviceUrl))) || first),
  )
  return [...newest, ...earlier]
}

async function readChanged(cid: string, serviceUrl: string): Promise<ListedCourseware | undefined> {
  try {
    const signal = AbortSignal.timeout(longestWaitMs)
    const answer = await fetch(`${serviceUrl}/orvu/open/api/v1/courseware/0/detail?cid=${cid}`, { signal })
    const { data } = (await answer.json()) as {
      data: { version: number; name: string; size: number; update_time: number }
    }
    if (!(data.version > 1)) return undefined
    return { uid: cid, cid, name: data.name, size: data.size, updateTime: Math.floor(data.update_time / 1000) }
  } catch {
    // The service may be in trouble, as somebody wants to see; the list is there all the same.
    return undefined
  }
}
