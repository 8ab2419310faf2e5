import { useEffect, useRef, useState } from 'react'
import type { Size } from '../../kernel/base/PositionInfo'
import { useService } from '../../kernel/di/useService'
import type { StageToolServiceApi } from '../../kernel/ids/IStageToolService'
import { IThumbnailsService, THUMBNAIL_RESOLUTION } from '../../kernel/ids/IThumbnailsService'

/** The small picture of a slide: its markup, or the address of a picture. */
export interface ThumbnailEntry {
  id: string
  htmlString: string
  url: string
  blobUrl?: string
  slideSize: Size
}

const FIRST_PAGE_SIZE = 18
const DEFAULT_SIZE: Size = { width: 1280, height: 720 }

type SlideApi = Pick<StageToolServiceApi, 'getSlideIds' | 'getSlideSize'>

const emptyEntry = (id: string, slideSize = DEFAULT_SIZE): ThumbnailEntry => ({
  id,
  htmlString: '',
  url: '',
  slideSize,
})

const emptyEntries = (api: SlideApi): ThumbnailEntry[] =>
  api.getSlideIds().map((id) => emptyEntry(id, api.getSlideSize(id)))

/** Thumbnails drawn in this page, in the order of the slides. They are made only while somebody sees them. */
export function useHtmlThumbnails(api: SlideApi, isShown: boolean): ThumbnailEntry[] {
  const thumbnails = useService(IThumbnailsService)
  // Asking for sizes makes a model of every slide, which the first one on the stage would wait for.
  const [entries, setEntries] = useState(() => api.getSlideIds().map((id) => emptyEntry(id)))
  const latestApi = useRef(api)
  useEffect(() => {
    latestApi.current = api
  })

  useEffect(() => {
    if (!isShown) return undefined
    let isCurrent = true
    const put = (slideId: string, picture: Partial<ThumbnailEntry>) => {
      if (!isCurrent) return
      // It may have been read since.
      const slideSize = latestApi.current.getSlideSize(slideId) ?? DEFAULT_SIZE
      setEntries((all) => all.map((entry) => (entry.id === slideId ? { ...entry, ...picture, slideSize } : entry)))
    }

    const known = emptyEntries(latestApi.current)
    const slideIds = known.map(({ id }) => id)
    if (thumbnails.isCacheEmpty()) {
      setEntries(known)
      void thumbnails.initThumbnails({
        slideIds,
        firstPageSize: FIRST_PAGE_SIZE,
        type: 'html',
        callback: ({ slideId, html = '', url = '' }) => put(slideId, { htmlString: html, url }),
      })
    } else {
      const cached = thumbnails.getThumbnailsCacheByIds(slideIds)
      setEntries(known.map((entry, index) => ({ ...entry, ...pictureOf(cached[index]) })))
      const missing = slideIds.filter((_, index) => !pictureOf(cached[index]))
      thumbnails.getThumbnails(missing, 'html').forEach(async (pending, index) => {
        // One that can't be drawn shows the default picture.
        const html = await pending.catch(() => undefined)
        if (typeof html === 'string') put(missing[index], { htmlString: html, url: '' })
      })
    }
    return () => {
      isCurrent = false
      thumbnails.clearThumbnailTask()
    }
  }, [thumbnails, isShown])
  return entries
}

function pictureOf(cached?: { html?: string; url?: string }) {
  return cached?.html || cached?.url ? { htmlString: cached.html ?? '', url: cached.url ?? '' } : undefined
}

/** The pictures that the courseware service keeps. Nothing is drawn for them. */
export function useFetchedThumbnails(api: SlideApi, isShown: boolean): ThumbnailEntry[] {
  const thumbnails = useService(IThumbnailsService)
  const [entries, setEntries] = useState<ThumbnailEntry[]>([])
  const latestApi = useRef(api)
  useEffect(() => {
    latestApi.current = api
  })

  useEffect(() => {
    let isCurrent = true
    const load = async () => {
      const fetched = thumbnails.getFetchedThumbnails()
      // Without pictures the strip shows default ones.
      const records =
        fetched.length > 0
          ? fetched
          : await thumbnails.fetchThumbnails({ resolution: THUMBNAIL_RESOLUTION }).catch(() => [])
      if (!isCurrent || !isShown) return
      const addresses = new Map(records.map(({ pageIndex, downloadUrl }) => [pageIndex, downloadUrl]))
      setEntries(emptyEntries(latestApi.current).map((entry, index) => ({ ...entry, url: addresses.get(index) ?? '' })))
    }
    void load()
    return () => {
      isCurrent = false
    }
  }, [thumbnails, isShown])
  return entries
}
