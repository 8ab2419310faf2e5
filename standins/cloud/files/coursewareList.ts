import { courseware } from '../../school'

type ListedCourseware = (typeof courseware)[number]

const longestWaitMs = 2000

/** The teacher's coursewares. Of those that were changed the courseware service knows more, when it has an address. */
export function listCourseware(serviceUrl?: string): Promise<ListedCourseware[]> {
  return Promise.all(
    courseware.map(async (first) => (serviceUrl && (await readChanged(first.cid, serviceUrl))) || first),
  )
}

async function readChanged(cid: string, serviceUrl: string): Promise<ListedCourseware | undefined> {
  try {
    const signal = AbortSignal.timeout(longestWaitMs)
    const answer = await fetch(`${serviceUrl}/orvu/open/api/v1/courseware/0/detail?cid=${cid}`, { signal })
    const { data } = (await answer.json()) as {
      data: { version: number; name: string; size: number; update_time: number }
    }
    if (!(data.version > 1)) return undefined
    return { cid, name: data.name, size: data.size, updateTime: Math.floor(data.update_time / 1000) }
  } catch {
    // The service may be in trouble, as somebody wants to see; the list is there all the same.
    return undefined
  }
}
