import { StageElementsExtensionComponent } from '../core/stage-elements/StageElementsExtensionComponent'
import { LogLevel } from '../kernel/ids/ILogService'
import { IStorageService, type CompoundDocument, type CoursewareFile } from '../kernel/ids/IStorageService'
import { registerSaveInfoParsers } from '../startup/registerSaveInfoParsers'
import { sampleElements } from './sampleElements'
import { testKernel, type TestKernelOptions } from './testKernel'

interface MadeFile {
  path: string
  bytes: Uint8Array
  hash: string
}

/** The files as the courseware service describes them, readable in this process only. */
export function describeFiles(files: readonly MadeFile[], cid = 'c1'): CompoundDocument {
  const describe = ({ path, bytes, hash }: MadeFile): CoursewareFile => {
    const url = URL.createObjectURL(new Blob([bytes as Uint8Array<ArrayBuffer>]))
    return { path, hash, size: bytes.length, url }
  }
  return { cid, name: cid, version: 1, files: files.map(describe) }
}

/** A storage service with all parsers, and some element types that have parsers of their own. */
export function testStorage(options: TestKernelOptions = {}) {
  const components = [...sampleElements, StageElementsExtensionComponent]
  const kernel = testKernel({ ...options, components, config: { logLevel: LogLevel.SILENT, ...options.config } })
  registerSaveInfoParsers()
  return { ...kernel, storage: kernel.get(IStorageService) }
}
