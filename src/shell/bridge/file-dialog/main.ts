import { dialogMessage, type DialogCalls, type DialogPlan, type Entry, type Listing } from '../../dialogs/protocol.ts'
import { FileList } from './FileList.ts'
import { icons } from './icons.ts'
import { style } from './style.ts'

function call<Name extends keyof DialogCalls>(name: Name, ...args: Parameters<DialogCalls[Name]>) {
  return window.__shell!.invoke(dialogMessage, name, ...args) as Promise<ReturnType<DialogCalls[Name]>>
}

function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]> = {},
  ...children: (Node | string)[]
): HTMLElementTagNameMap[Tag] {
  const made = Object.assign(document.createElement(tag), properties)
  made.append(...children)
  return made
}

/** Empty when the user leaves it. */
function askName(label: string, suggestion: string): Promise<string> {
  const input = element('input', { value: suggestion, ariaLabel: label })
  const form = element('form', { method: 'dialog' }, label, input, element('button', { className: 'main' }, '确 定'))
  const dialog = element('dialog', {}, form)
  document.body.append(dialog)
  dialog.showModal()
  input.select()
  return new Promise((resolve) => {
    form.onsubmit = () => resolve(input.value.trim())
    dialog.onclose = () => {
      dialog.remove()
      resolve('')
    }
  })
}

class FileDialog {
  private folder = ''
  private entries: Entry[] = []
  private filter = 0
  private question = ''
  private readonly path = element('input', { spellcheck: false, ariaLabel: '位置' })
  private readonly name = element('input', { spellcheck: false, ariaLabel: '文件名', placeholder: '文件名' })
  private readonly notice = element('span', { className: 'notice' })
  private readonly places = element('nav', { className: 'places' })
  private readonly list = new FileList(() => this.plan.isMultiple, {
    onChange: () => this.selected(),
    onOpen: (entry) => (entry.isFolder ? this.enter(this.inFolder(entry.name)) : void this.choose()),
  })

  constructor(private readonly plan: DialogPlan) {
    document.title = plan.title
    this.name.value = plan.name
    const button = (label: string, onclick: () => void, className = '') =>
      element('button', { onclick, className }, label)
    const iconButton = (icon: string, title: string, onclick: () => void) =>
      element('button', { className: 'icon', innerHTML: icon, title, ariaLabel: title, onclick })

    for (const { label, path } of plan.places) {
      const place = button(label, () => this.enter(path))
      place.dataset.path = path
      this.places.append(place)
    }
    const isSave = plan.kind === 'save'
    document.body.append(
      element('style', { textContent: style }),
      element(
        'header',
        { className: 'path' },
        iconButton(icons.up, '上一级', () => this.enter(this.inFolder('..'))),
        this.path,
        iconButton(icons.newFolder, '新建文件夹', () => void this.makeFolder()),
      ),
      this.places,
      this.list.element,
      element(
        'footer',
        { className: 'choice' },
        ...(isSave ? [this.name] : []),
        this.notice,
        ...(plan.filters.length > 1 ? [this.filterChoice()] : []),
        button('取 消', () => void call('cancel')),
        button(plan.buttonLabel, () => void this.choose(), 'main'),
      ),
    )
    addEventListener('keydown', (event) => this.press(event))
    this.enter(plan.folder)
    if (isSave) {
      this.name.focus()
      // The ending stays while the name is typed anew.
      this.name.setSelectionRange(0, plan.name.lastIndexOf('.') > 0 ? plan.name.lastIndexOf('.') : plan.name.length)
    } else this.list.element.focus()
  }

  private enter(folder: string) {
    void this.show(call('list', folder))
  }

  private async show(listing: Promise<Listing>) {
    try {
      const { folder, entries, notice = '' } = await listing
      this.folder = folder
      this.entries = entries
      this.path.value = folder
      for (const place of this.places.querySelectorAll('button'))
        place.ariaCurrent = String(place.dataset.path === folder)
      this.draw()
      this.say(notice, notice !== '')
    } catch (error) {
      this.say(error instanceof Error ? error.message : String(error), true)
    }
  }

  private draw() {
    const { extensions = ['*'] } = this.plan.filters[this.filter] ?? {}
    const endings = extensions.map((extension) => `.${extension.toLowerCase()}`)
    const isShown = ({ name, isFolder }: Entry) =>
      (this.plan.showsHidden || !name.startsWith('.')) &&
      (isFolder ||
        (this.plan.kind !== 'folder' &&
          (extensions.includes('*') || endings.some((ending) => name.toLowerCase().endsWith(ending)))))
    this.list.show(this.entries.filter(isShown))
  }

  private filterChoice() {
    const choice = element('select', { ariaLabel: '文件类型' })
    choice.append(...this.plan.filters.map(({ name }) => element('option', {}, name)))
    choice.onchange = () => {
      this.filter = choice.selectedIndex
      this.draw()
    }
    return choice
  }

  private selected() {
    this.question = ''
    const names = this.list.chosenNames
    if (this.plan.kind !== 'save') return this.say(names.length > 1 ? `已选择 ${names.length} 项` : (names[0] ?? ''))
    const file = this.entries.find(({ name, isFolder }) => name === names[0] && !isFolder)
    if (file) this.name.value = file.name
    this.say('')
  }

  private async choose(names = this.plan.kind === 'save' ? [this.name.value] : this.list.chosenNames) {
    const wasAsked = this.question !== '' && this.question === names[0]
    const verdict = await call('choose', this.folder, names, wasAsked)
    if (verdict.kind === 'enter') {
      this.enter(verdict.folder)
      // The keys go on there.
      if (this.plan.kind !== 'save') this.list.element.focus()
    }
    if (verdict.kind === 'refused') this.say(verdict.reason, true)
    if (verdict.kind === 'ask') {
      this.question = names[0]
      this.say(`${verdict.question}再按一次“${this.plan.buttonLabel}”确认`, true)
    }
  }

  private async makeFolder() {
    const taken = new Set(this.entries.map(({ name }) => name))
    let name = '新建文件夹'
    for (let number = 2; taken.has(name); number++) name = `新建文件夹 ${number}`
    const asked = await askName('文件夹名称', name)
    if (asked) await this.show(call('makeFolder', this.folder, asked))
  }

  private press(event: KeyboardEvent) {
    if (event.target instanceof Element && event.target.closest('dialog')) return
    const isTyping = event.target instanceof HTMLInputElement
    const key = [event.ctrlKey && 'Ctrl', event.shiftKey && event.ctrlKey && 'Shift', event.key]
      .filter(Boolean)
      .join('+')
    const actions: Record<string, () => void> = {
      Escape: () => void call('cancel'),
      Enter: () => this.confirm(event.target),
      'Ctrl+Enter': () => void this.choose(this.plan.kind === 'folder' ? ['.'] : undefined),
      'Ctrl+h': () => {
        this.plan.showsHidden = !this.plan.showsHidden
        this.draw()
      },
      'Ctrl+l': () => this.path.select(),
      'Ctrl+Shift+N': () => void this.makeFolder(),
      ...(!isTyping && { Backspace: () => this.enter(this.inFolder('..')) }),
    }
    // Buttons and the choice of a file type handle their keys themselves.
    const isOnList = event.target === this.list.element || event.target === document.body
    if (Object.hasOwn(actions, key)) {
      if (key === 'Enter' && event.target instanceof HTMLButtonElement) return
      actions[key]()
    } else if (!isOnList || !this.list.press(event)) return
    event.preventDefault()
  }

  private confirm(target: EventTarget | null) {
    if (target === this.path) return this.follow(this.path.value)
    if (target === this.name) return void this.choose()
    const [name] = this.list.chosenNames
    const entry = this.entries.find((each) => each.name === name)
    if (entry?.isFolder) this.enter(this.inFolder(entry.name))
    else void this.choose()
  }

  /** A typed path leads to its folder, or is the file itself. */
  private follow(path: string) {
    if (this.plan.kind === 'open') return void this.choose([path])
    this.enter(path)
    // Enter, pressed again, takes the folder.
    this.list.element.focus()
  }

  private inFolder(name: string) {
    return `${this.folder}/${name}`
  }

  private say(text: string, isError = false) {
    this.notice.textContent = text
    this.notice.title = text
    this.notice.classList.toggle('error', isError)
  }
}

void call('plan').then((plan) => new FileDialog(plan))
