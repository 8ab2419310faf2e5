import type { Entry } from '../../dialogs/protocol.ts'
import { icons } from './icons.ts'

const rowPx = 32

/** The entries of a folder. Only the rows in sight are drawn, so folders of any size open at once. */
export class FileList {
  readonly element = document.createElement('div')
  private readonly rows = document.createElement('div')
  private entries: Entry[] = []
  private readonly chosen = new Set<Entry>()
  /** They stay while they are in sight: a row that is replaced by the first click hears of no double click. */
  private readonly drawn = new Map<Entry, HTMLElement>()
  /** The row that the keys start from. */
  private current = -1
  private typed = { text: '', at: 0 }

  constructor(
    private readonly isMultiple: () => boolean,
    private readonly events: { onChange(): void; onOpen(entry: Entry): void },
  ) {
    this.element.className = 'list'
    this.element.tabIndex = 0
    this.element.setAttribute('role', 'listbox')
    this.element.append(this.rows)
    this.element.addEventListener('scroll', () => this.draw())
    new ResizeObserver(() => this.draw()).observe(this.element)
    this.element.addEventListener('click', (event) => this.click(event))
    this.element.addEventListener('dblclick', () => this.openCurrent())
  }

  get chosenNames() {
    return this.entries.filter((entry) => this.chosen.has(entry)).map((entry) => entry.name)
  }

  show(entries: Entry[]) {
    this.entries = entries
    this.chosen.clear()
    this.current = -1
    this.rows.style.height = `${entries.length * rowPx}px`
    this.element.scrollTop = 0
    this.draw()
    this.events.onChange()
  }

  /** Says whether the key was meant for the list. */
  press(event: KeyboardEvent): boolean {
    const page = Math.max(1, Math.floor(this.element.clientHeight / rowPx) - 1)
    const steps: Record<string, number> = {
      ArrowDown: 1,
      ArrowUp: -1,
      PageDown: page,
      PageUp: -page,
      Home: -this.entries.length,
      End: this.entries.length,
    }
    if (event.key.toLowerCase() === 'a' && event.ctrlKey) this.chooseAll()
    else if (event.key in steps) this.move(this.current + steps[event.key], event.shiftKey)
    else if (event.key.length === 1 && !event.ctrlKey && !event.altKey) this.find(event.key)
    else return false
    return true
  }

  openCurrent() {
    const entry = this.entries[this.current]
    if (entry) this.events.onOpen(entry)
  }

  private click(event: MouseEvent) {
    const index = Math.floor((event.clientY - this.rows.getBoundingClientRect().top) / rowPx)
    if (index >= this.entries.length) return
    if (event.ctrlKey && this.isMultiple()) {
      const entry = this.entries[index]
      if (!this.chosen.delete(entry)) this.chosen.add(entry)
      this.current = index
      this.draw()
      this.events.onChange()
    } else this.move(index, event.shiftKey)
  }

  private chooseAll() {
    if (!this.isMultiple()) return
    // Folders among files are there to be entered.
    const files = this.entries.filter(({ isFolder }) => !isFolder)
    for (const entry of files.length > 0 ? files : this.entries) this.chosen.add(entry)
    this.draw()
    this.events.onChange()
  }

  private move(to: number, extend: boolean) {
    if (this.entries.length === 0) return
    const index = Math.min(Math.max(to, 0), this.entries.length - 1)
    const from = extend && this.isMultiple() && this.current >= 0 ? this.current : index
    if (from === index) this.chosen.clear()
    for (let at = Math.min(from, index); at <= Math.max(from, index); at++) this.chosen.add(this.entries[at])
    this.current = index
    const { scrollTop, clientHeight } = this.element
    this.element.scrollTop = Math.min(Math.max(scrollTop, (index + 1) * rowPx - clientHeight), index * rowPx)
    this.draw()
    this.events.onChange()
  }

  /** Letters typed in one go name the start of an entry. */
  private find(letter: string) {
    const isFollowing = performance.now() - this.typed.at < 1000
    this.typed = { text: (isFollowing ? this.typed.text : '') + letter.toLowerCase(), at: performance.now() }
    const index = this.entries.findIndex(({ name }) => name.toLowerCase().startsWith(this.typed.text))
    if (index >= 0) this.move(index, false)
  }

  private draw() {
    const first = Math.floor(this.element.scrollTop / rowPx)
    const last = Math.ceil((this.element.scrollTop + this.element.clientHeight) / rowPx)
    const inSight = this.entries.slice(first, last)
    for (const [entry, row] of this.drawn) {
      if (inSight.includes(entry)) continue
      row.remove()
      this.drawn.delete(entry)
    }
    for (const [offset, entry] of inSight.entries()) {
      const row = this.drawn.get(entry) ?? this.addRow(entry)
      row.setAttribute('aria-selected', String(this.chosen.has(entry)))
      row.style.top = `${(first + offset) * rowPx}px`
    }
  }

  private addRow(entry: Entry) {
    const row = this.rows.appendChild(document.createElement('div'))
    this.drawn.set(entry, row)
    row.className = 'row'
    row.setAttribute('role', 'option')
    row.innerHTML = entry.isFolder ? icons.folder : icons.file
    row.append(Object.assign(document.createElement('span'), { textContent: entry.name, title: entry.name }))
    return row
  }
}
