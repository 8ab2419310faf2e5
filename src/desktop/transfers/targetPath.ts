import { isAbsolute, relative, resolve, sep } from 'node:path'
import { fitFileName } from '../files'

/**
 * The absolute path of a file that is to be saved below a folder. `pieces` hold names that come from students and from
 * the cloud, so a path that leads out of the folder is refused, and a name that this machine can't write is changed.
 */
export function targetPath(folder: string, pieces: string[]): string {
  const target = resolve(pieces.join(sep))
  const inside = relative(folder, target)
  if (!inside || inside.split(sep)[0] === '..' || isAbsolute(inside)) {
    throw new Error(`“${pieces.at(-1)}”无法保存：文件名不正确，请改名后重试`)
  }
  return resolve(folder, ...inside.split(sep).map((name) => fitFileName(name)))
}
