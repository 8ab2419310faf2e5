/*
 * Checks a choice against the disk and answers with final paths, a folder to enter, a refusal or a
 * question. Opening files and picking folders share one check, which needs every name to exist;
 * saving has its own, which also takes new names. Nothing is written or reserved, so the disk can
 * still change afterwards.
 */
import { constants } from 'node:fs'
import { access, realpath, stat } from 'node:fs/promises'
import { dirname, resolve } from 'node:path'
import type { DialogPlan, Verdict } from './protocol.ts'

const longestNameBytes = 255

export interface Choice {
  folder: string
  /** Names in the folder, or whole paths that the user typed. */
  names: string[]
  /** The user has confirmed that the existing file may go. */
  isSure: boolean
}

type Judgement = Exclude<Verdict, { kind: 'done' }> | { kind: 'done'; paths: string[] }

const refuse = (reason: string): Judgement => ({ kind: 'refused', reason })

/** Whether the user's choice ends the dialog, and with which paths. */
export async function judgeChoice(kind: DialogPlan['kind'], choice: Choice): Promise<Judgement> {
  if (kind === 'save') return judgeSave(choice)
  // "." resolves to the shown folder itself.
  if (kind === 'folder') return judgeExisting(choice.names.length ? choice : { ...choice, names: ['.'] }, true)
  if (choice.names.length === 0) return refuse('请选择文件')
  return judgeExisting(choice, false)
}

async function judgeExisting({ folder, names }: Choice, wantsFolders: boolean): Promise<Judgement> {
  const paths: string[] = []
  for (const name of names) {
    // An absolute path that the user typed replaces the folder here.
    const path = resolve(folder, name)
    const found = await stat(path).catch(() => undefined)
    if (!found) return refuse(`“${name}”不存在`)
    // The first name of the wrong sort decides: for "a.txt" and "sub" the dialog enters "sub" and
    // drops "a.txt".
    if (found.isDirectory() !== wantsFolders)
      return wantsFolders ? refuse(`“${name}”不是文件夹`) : { kind: 'enter', folder: path }
    paths.push(await realpath(path))
  }
  return { kind: 'done', paths }
}

async function judgeSave({ folder, names: [name = ''], isSure }: Choice): Promise<Judgement> {
  if (!name.trim()) return refuse('请输入文件名')
  if (name === '.' || name === '..' || /[/\0]/.test(name)) return refuse(`“${name}”不能用作文件名`)
  if (Buffer.byteLength(name) > longestNameBytes) return refuse('文件名太长')

  const path = resolve(folder, name)
  const found = await stat(path).catch(() => undefined)
  if (found?.isDirectory()) return { kind: 'enter', folder: path }
  // Replacing needs write access to the file, a new name needs it to the folder.
  if (!(await isWritable(found ? path : dirname(path))))
    return refuse(found ? '没有权限替换此文件' : '没有权限保存到此文件夹')
  if (found && !isSure) return { kind: 'ask', question: `“${name}”已存在，要替换它吗？` }
  return { kind: 'done', paths: [path] }
}

const isWritable = (path: string) =>
  access(path, constants.W_OK).then(
    () => true,
    () => false,
  )
