/*
 * Scrolls a message list to its end when the group changes, and on new messages while it is
 * following. Wheel events in the window switch the following: up ends it, reaching the end resumes
 * it.
 */
import { useEffect, useLayoutEffect, useRef } from 'react'

/** Keeps the newest message in view, unless the teacher has scrolled up to read. */
export function useFollowedList(groupUid: string, messageCount: number) {
  const list = useRef<HTMLDivElement>(null)
  const isFollowing = useRef(true)
  const shownGroupUid = useRef<string>(undefined)
  const scrollToBottom = (behavior: ScrollBehavior = 'smooth') =>
    list.current?.scrollTo({ top: list.current.scrollHeight, behavior })

  useLayoutEffect(() => {
    // Another group jumps to its end at once, even when following is off.
    if (shownGroupUid.current !== groupUid) scrollToBottom('instant')
    else if (isFollowing.current) scrollToBottom()
    shownGroupUid.current = groupUid
  }, [groupUid, messageCount])

  useEffect(() => {
    function follow({ deltaY }: WheelEvent) {
      const { scrollTop, clientHeight, scrollHeight } = list.current!
      if (deltaY < 0) isFollowing.current = false
      else if (deltaY > 0 && scrollTop + clientHeight + deltaY >= scrollHeight) isFollowing.current = true
    }
    window.addEventListener('wheel', follow)
    return () => window.removeEventListener('wheel', follow)
  }, [])

  return { list, scrollToBottom }
}
