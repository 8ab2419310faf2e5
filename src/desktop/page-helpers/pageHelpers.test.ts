/*
 * Checks the helpers that pages use for files, paths, networks and encrypted requests. The file
 * tests share one temporary folder, which is made while the module loads and removed at the end.
 * The other tests work on plain values and need no set-up.
 */
import { defaultSettings } from '@shared/settings'
import { baseName, folderPieces, joinPath, normalizeFileName, normalizeFileNames } from '@shared/fileNames'
import { constants, generateKeyPairSync, privateDecrypt } from 'node:crypto'
import { mkdir, mkdtemp, rm, symlink, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { existDir, getDirAllFileInfo, getDirAllTreeFileInfo } from './files'
import { getIpRange } from './ipRanges'
import { decryptResponseData, encryptRequestParams } from './requestCipher'

const folder = await mkdtemp(join(tmpdir(), 'homework-'))
afterAll(() => rm(folder, { recursive: true }))

test('a folder is walked with everything in it, up to the number of files asked for', async () => {
  await mkdir(join(folder, 'maths/empty'), { recursive: true })
  await writeFile(join(folder, 'a.txt'), '12345')
  await writeFile(join(folder, 'maths/b.txt'), '123')
  // A link back to the top would make the walk endless if it were followed.
  await symlink(folder, join(folder, 'maths/round-and-round'))
  await symlink(join(folder, 'gone'), join(folder, 'maths/broken'))
  // As Chinese archives from another system leave them.
  await writeFile(Buffer.concat([Buffer.from(`${folder}/`), Buffer.from([0xb2, 0xe2])]), '')

  // Two files are allowed and two are found, so the limit itself still passes. Their 5 and 3 bytes
  // make the total of 8.
  const tree = await getDirAllTreeFileInfo(folder, 2)
  expect(tree).toMatchObject({ filePath: folder, isDir: true, totalCount: 2, totalFileSize: 8 })
  // The broken link and the unreadable name are reported rather than failing the walk. Each byte
  // that isn't valid UTF-8 shows as one replacement character.
  expect(tree.leftOut!.sort()).toEqual(['maths/broken', '\ufffd\ufffd'])
  const maths = tree.children!.find(({ fileName }) => fileName === 'maths')!
  // An empty folder has an empty list, a file has no `children` at all; that is how the two differ
  // in the tree.
  expect(maths.children!.map(({ fileName, children }) => [fileName, children]).sort()).toEqual([
    ['b.txt', undefined],
    ['empty', []],
  ])
  expect((await getDirAllFileInfo(folder, 2)).map(({ fileName }) => fileName).sort()).toEqual(['a.txt', 'b.txt'])

  await expect(getDirAllTreeFileInfo(folder, 1)).rejects.toThrow('maxCount error')
  await expect(getDirAllFileInfo(folder, 1)).rejects.toThrow('maxCount error')
  // A path that doesn't exist counts as no folder and raises no error.
  expect(await existDir(['/no/such', join(folder, 'a.txt')])).toBe(false)
  expect(await existDir(['/no/such', folder])).toBe(true)
})

test('files get free names, and no two of a batch the same one', () => {
  expect(normalizeFileName(['a.txt', 'a (1).txt'], 'a.txt')).toBe('a (2).txt')
  // Names given out earlier in the batch count as taken too, so the second `a.txt` gets 2, and
  // only the second `b` gets a number.
  expect(normalizeFileNames(['a.txt'], ['a.txt', 'a.txt', 'b', 'b'])).toEqual(['a (1).txt', 'a (2).txt', 'b', 'b (1)'])
})

test('pages take paths apart and join them as the system writes them', () => {
  expect(joinPath('/', ['/home', '', 'teacher/', 'a.txt'])).toBe('/home/teacher/a.txt')
  // The two backslashes that begin a network path must survive, while the one at the end of a
  // piece is not doubled.
  expect(joinPath('\\', ['\\\\nas\\', 'share', 'a.txt'])).toBe('\\\\nas\\share\\a.txt')
  expect([baseName('/', '/home/a.txt'), baseName('\\', 'C:\\home\\a.txt')]).toEqual(['a.txt', 'a.txt'])
  // The empty first piece stands for the root, so joining the pieces with `/` gives the folder's
  // path again.
  expect(folderPieces('/', '/home/teacher/a.txt')).toEqual(['', 'home', 'teacher'])
})

test('each network gives the addresses that its devices may have', () => {
  const network = (address: string, netmask: string, more = {}) => ({
    address,
    netmask,
    family: 'IPv4' as const,
    mac: '',
    internal: false,
    cidr: null,
    ...more,
  })
  const ranges = getIpRange({
    lo: [network('127.0.0.1', '255.0.0.0', { internal: true })],
    eth0: [network('192.168.1.23', '255.255.255.0'), network('fe80::1', 'ffff::', { family: 'IPv6', scopeid: 0 })],
    wlan0: [network('10.2.3.4', '255.255.0.0')],
  })
  expect(ranges).toEqual([
    ['192.168.1.1', '192.168.1.254', '192.168.1.23', '255.255.255.0'],
    ['10.2.0.1', '10.2.255.254', '10.2.3.4', '255.255.0.0'],
  ])
})

test('only the service can read an encrypted request, and we its answer', () => {
  const { publicKey, privateKey } = generateKeyPairSync('rsa', { modulusLength: 1024 })
  const der = publicKey.export({ type: 'spki', format: 'der' }).toString('base64')
  const { aesKey, aesData, encKey } = encryptRequestParams('{"name":"王老师"}', der)
  // Requests and answers use the same key and cipher, so the request's own data can be read back
  // as an answer.
  expect(decryptResponseData(aesKey, aesData)).toBe('{"name":"王老师"}')
  const key = privateDecrypt({ key: privateKey, padding: constants.RSA_NO_PADDING }, Buffer.from(encKey, 'base64'))
  expect(key.subarray(-32).toString('base64')).toBe(aesKey)
  // A 1024-bit RSA block has 128 bytes, which are 172 characters in base64. Empty parameters don't
  // change that, as only the key is in it.
  expect(encryptRequestParams('', defaultSettings.requestKey).encKey).toHaveLength(172)
})
