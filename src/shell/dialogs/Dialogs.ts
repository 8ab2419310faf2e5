/*
 * Turns a request to open or save into a window with the dialog page, and resolves once that
 * window is done. The options and the folder used last make up a plan, which is kept with a finish
 * function in a map keyed by window. The page sends its calls over one ipc message, and the
 * sending window decides which dialog they act on. A choice that holds ends the dialog with its
 * paths; a cancel, an abort or a closed window ends it with an empty list, so the caller isn't
 * left waiting.
 */
import { mkdir, stat } from 'node:fs/promises'
import { basename, dirname, join, resolve } from 'node:path'
import type {
  OpenDialogOptions,
  Rect,
  SaveDialogOptions,
  Shell,
  ShellDialogs,
  ShellWindow,
  UserFolder,
  WindowPlan,
} from '../types.ts'
import { judgeChoice } from './judgeChoice.ts'
import { listFolder } from './listFolder.ts'
import { dialogMessage, type DialogCalls, type DialogPlan } from './protocol.ts'

const size = { width: 760, height: 500 }

const places: { label: string; folder: UserFolder }[] = [
  { label: '主目录', folder: 'home' },
  { label: '桌面', folder: 'desktop' },
  { label: '文档', folder: 'documents' },
  { label: '下载', folder: 'downloads' },
  { label: '图片', folder: 'pictures' },
]

type DialogKind = Pick<DialogPlan, 'kind' | 'isMultiple' | 'showsHidden'>

interface OpenDialog {
  plan: DialogPlan
  finish(paths: string[]): void
}

/** Dialogs in which the user picks files, folders or a place to save. Each is a window with a page of the shell. */
export class Dialogs implements ShellDialogs {
  /**
   * A window is in here from the moment it has opened until it is closed. Calls that come from it
   * outside that time are refused.
   */
  private readonly dialogs = new Map<ShellWindow, OpenDialog>()
  /** Where the user has last found something. */
  private lastFolder: string | undefined

  constructor(
    private readonly shell: Pick<Shell, 'app' | 'ipc' | 'screen' | 'open'>,
    private readonly address: string,
  ) {
    shell.ipc.handle(dialogMessage, (from, call: keyof DialogCalls, ...args: any[]) => {
      const dialog = this.dialogs.get(from)
      // The own-property check keeps a page from reaching inherited names such as "toString"
      // through the call name.
      if (!dialog || !Object.hasOwn(this.calls, call)) throw new Error('This window is no file dialog.')
      return (this.calls[call] as (dialog: OpenDialog, ...args: unknown[]) => unknown)(dialog, ...args)
    })
  }

  open(options: OpenDialogOptions, parent?: ShellWindow): Promise<string[]> {
    const properties = options.properties ?? ['openFile']
    // Folders win when both are asked for: ['openFile', 'openDirectory'] gives the kind "folder".
    const kind: DialogKind = {
      kind: properties.includes('openDirectory') ? 'folder' : 'open',
      isMultiple: properties.includes('multiSelections'),
      showsHidden: properties.includes('showHiddenFiles'),
    }
    return this.ask(options, parent, kind, options.signal)
  }

  async save(options: SaveDialogOptions, parent?: ShellWindow): Promise<string | undefined> {
    // A dialog left without a choice gives an empty list, whose first element is the undefined
    // that callers get.
    const [path] = await this.ask(options, parent, { kind: 'save', isMultiple: false, showsHidden: false })
    return path
  }

  private readonly calls = {
    plan: ({ plan }: OpenDialog) => plan,
    list: (_: OpenDialog, folder: string) => listFolder(folder),
    makeFolder: async (_: OpenDialog, parent: string, name: string) => {
      // Only the last part of the name counts, so "a/b" makes "b" in the parent. A name that is
      // taken makes mkdir reject, and no listing is returned.
      await mkdir(join(parent, basename(name)))
      return listFolder(parent)
    },
    choose: async ({ plan, finish }: OpenDialog, folder: string, names: string[], isSure: boolean) => {
      const verdict = await judgeChoice(plan.kind, { folder, names, isSure })
      if (verdict.kind !== 'done') return verdict
      // This is the folder around the choice, also when a folder was chosen: picking /a/b makes
      // the next dialog start in /a.
      this.lastFolder = dirname(verdict.paths[0])
      finish(verdict.paths)
      return { kind: 'done' as const }
    },
    cancel: ({ finish }: OpenDialog) => finish([]),
  } satisfies Record<keyof DialogCalls, unknown>

  private async ask(
    options: SaveDialogOptions,
    parent: ShellWindow | undefined,
    kind: DialogKind,
    signal?: AbortSignal,
  ): Promise<string[]> {
    const isSave = kind.kind === 'save'
    const plan: DialogPlan = {
      ...kind,
      ...(await this.startAt(options.defaultPath, isSave)),
      title: options.title || (isSave ? '保存' : '选择'),
      buttonLabel: options.buttonLabel || (isSave ? '保存' : '选择'),
      filters: options.filters ?? [],
      places: places.map(({ label, folder }) => ({ label, path: this.shell.app.path(folder) })),
    }
    const window = await this.shell.open({ url: this.address, name: 'file-dialog', ...(await this.place(parent)) })
    return new Promise((resolve) => {
      const offFocus = parent?.on('focus', () => void window.focus())
      // The paths must be resolved before the window goes, because its 'closed' handler resolves
      // with an empty list. A promise keeps its first value, so that later call changes nothing.
      const finish = (paths: string[]) => {
        resolve(paths)
        void window.destroy()
      }
      this.dialogs.set(window, { plan, finish })
      const cancel = () => finish([])
      // A signal that was aborted earlier fires no event any more, so it has to be looked at as
      // well.
      if (signal?.aborted) cancel()
      signal?.addEventListener('abort', cancel)
      window.on('closed', () => {
        this.dialogs.delete(window)
        offFocus?.()
        signal?.removeEventListener('abort', cancel)
        resolve([])
      })
    })
  }

  /** A folder to start in and, for saving, a name: the default path may be either or both. */
  private async startAt(path: string | undefined, isSave: boolean) {
    if (!path) return { folder: this.lastFolder ?? this.shell.app.path('documents'), name: '' }
    const full = resolve(this.shell.app.path('documents'), path)
    // A path that isn't there counts as a folder when opening. When saving, its last part is the
    // suggested name: a missing /x/new.txt gives the folder /x and the name "new.txt".
    const isFolder = await stat(full).then(
      (found) => found.isDirectory(),
      () => !isSave,
    )
    return isFolder ? { folder: full, name: '' } : { folder: dirname(full), name: isSave ? basename(full) : '' }
  }

  /** In the middle of its parent, or of the screen. */
  private async place(parent: ShellWindow | undefined): Promise<Partial<WindowPlan>> {
    // On a work area of 1920 by 1080 at 0, 0 the window lands at left (1920 - 760) / 2 = 580 and
    // top (1080 - 500) / 2 = 290. Around a parent narrower than the dialog the result can be
    // negative, which becomes 0.
    const around: Rect = parent?.isVisible() ? await parent.bounds() : this.shell.screen.primary().workArea
    return {
      ...size,
      left: Math.max(0, Math.round(around.x + (around.width - size.width) / 2)),
      top: Math.max(0, Math.round(around.y + (around.height - size.height) / 2)),
      frame: true,
      parent,
    }
  }
}
