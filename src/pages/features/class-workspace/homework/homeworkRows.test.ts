/*
 * Checks the two steps that turn what the cloud lists into homework: toHomeworkItems makes rows of
 * records, and pickRecentHomework picks files by the minute they were handed in. Both get plain
 * objects, so no cloud or store is set up.
 */
import { expect, test } from 'vitest'
import { type CloudFileRecord, FileItemType, type FolderFile, RootDirType } from '@pages/files'
import { pickRecentHomework } from './downloads/pickRecentHomework'
import { toHomeworkItems } from './toHomeworkItems'

/**
 * The path serves as uid and its last part as name; more overrides single fields. The updateTime
 * of 60 seconds comes out as 60_000 milliseconds.
 */
const folder = (path: string, more: object = {}): CloudFileRecord => {
  const dirPath = path.split('/')
  const dirInfoResp = { dirUid: path, dirName: dirPath.at(-1)!, dirPath, fileSize: '12', ...more }
  return { type: FileItemType.folder, updateTime: 60, dirInfoResp }
}

test('homework lies in the folders of students; what came without a collection is first', () => {
  const file: CloudFileRecord = {
    type: FileItemType.file,
    fileInfoResp: { fileUid: 'f', fileCid: 'c', fileName: 'a.txt', fileSize: '5', dirPath: ['work', 'class', 'Li'] },
  }
  // The class's own folder gives no row, and the staging folder moves from last to first. A
  // missing size or time becomes 0, and the parent's name is empty directly below the class.
  const items = toHomeworkItems([
    folder('work/class'),
    folder('work/class/Li'),
    file,
    folder('work/class/Li/drafts', { fileSize: undefined }),
    folder('work/class/others', { dirType: RootDirType.Staging }),
  ])
  expect(
    items.map(({ name, parentDirName, fileSize, updateTime }) => [name, parentDirName, fileSize, updateTime]),
  ).toEqual([
    ['others', '', 12, 60_000],
    ['Li', '', 12, 60_000],
    ['a.txt', 'Li', 5, 0],
    ['drafts', 'Li', 0, 60_000],
  ])
})

/**
 * Local time in milliseconds, as collections have it; files carry seconds, hence the division
 * below. 24:00:00 is midnight of the next day, just past the end of a collection that still runs.
 */
const at = (time: string) => new Date(`2027-03-01 ${time}`).getTime()
const handedIn = (dirUid: string, time: string) =>
  ({ dirUid, fileName: time, updateTime: at(time) / 1000 }) as FolderFile
const files = [
  handedIn('b', '09:59:59'),
  handedIn('b', '10:05:59'),
  handedIn('a', '10:00:00'),
  handedIn('a', '10:06:00'),
  handedIn('a', '24:00:00'),
]

// In whole minutes the ended collection lasts from 10:00 to 10:05, so 10:05:59 is in while
// 09:59:59 and 10:06:00 are out. Without a collection, b gives 10:05:59 and a gives 24:00:00, and
// the name takes the time of b, which comes first.
for (const [when, collection, times, dirName] of [
  [
    'has ended',
    { startTime: at('10:00:40'), endTime: at('10:05:01') },
    ['10:05:59', '10:00:00'],
    'class_2027-03-01-1000',
  ],
  ['still runs', { startTime: at('10:05:30') }, ['10:05:59', '10:06:00'], 'class_2027-03-01-1005'],
  ['was never', undefined, ['10:05:59', '24:00:00'], 'class_2027-03-01-1005'],
] as const) {
  test(`the recent homework of a class whose collection ${when}`, () => {
    const picked = pickRecentHomework(files, 'class', collection)
    expect([picked.homeworks.map(({ fileName }) => fileName), picked.dirName]).toEqual([times, dirName])
  })
}
