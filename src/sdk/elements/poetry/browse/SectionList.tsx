import { useEffect, useRef, useState, type ReactNode } from 'react'
import { LoadingFailed } from './LoadingFailed'

interface Section {
  name: string
  title: string
  color?: string
}

interface SectionListProps<Item> {
  /** Before the names of the sections. */
  label: ReactNode
  sections: Section[]
  items: Partial<Record<string, Item[]>>
  /** Sections whose items could not be had. */
  failed: readonly string[]
  /** A section without items has come into view, or is to be tried again. */
  onNeed(section: string): void
  /** The items of one section. */
  draw(items: Item[], section: string): ReactNode
}

/** Titles this far above the lower edge count as read. */
const UNREAD_HEIGHT = 240

/** A long list with a row of names above it, which lead to its sections and tell where the reader is. */
export function SectionList<Item>({ label, sections, items, failed, onNeed, draw }: SectionListProps<Item>) {
  const list = useRef<HTMLDivElement>(null)
  const [current, setCurrent] = useState(sections[0]?.name)
  /** Where a click on a name has led. */
  const reached = useRef<number>()

  const titles = () => [...list.current!.querySelectorAll<HTMLElement>('h3')]
  const goTo = (index: number) => {
    setCurrent(sections[index].name)
    titles()[index].scrollIntoView()
    reached.current = list.current!.scrollTop
  }
  const followReader = () => {
    const { scrollTop, clientHeight } = list.current!
    if (scrollTop === reached.current) return
    reached.current = undefined
    const read = titles().filter((title) => title.offsetTop < scrollTop + clientHeight - UNREAD_HEIGHT).length
    setCurrent(sections[scrollTop > 0 ? Math.max(read - 1, 0) : 0].name)
  }
  return (
    <>
      <nav>
        {label}
        {sections.map(({ name }, index) => (
          <button key={name} type="button" aria-current={name === current} onClick={() => goTo(index)}>
            {name}
          </button>
        ))}
      </nav>
      <div className="list" ref={list} onScroll={followReader}>
        {sections.map(({ name, title, color }) => {
          const sectionItems = items[name]
          return (
            <section key={name}>
              <h3 style={{ borderColor: color }}>{title}</h3>
              {sectionItems && draw(sectionItems, name)}
              {!sectionItems && failed.includes(name) && <LoadingFailed onRetry={() => onNeed(name)} />}
              {!sectionItems && !failed.includes(name) && <Placeholder onSeen={() => onNeed(name)} />}
            </section>
          )
        })}
      </div>
    </>
  )
}

/** Stands where items will be. */
function Placeholder({ onSeen }: { onSeen(): void }) {
  const block = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const observer = new IntersectionObserver((entries) => entries.at(-1)!.isIntersecting && onSeen())
    observer.observe(block.current!)
    return () => observer.disconnect()
  }, [onSeen])
  return <div className="placeholder" ref={block} />
}
