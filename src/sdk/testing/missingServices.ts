import { Disposable } from '../kernel/base/Disposable'
import type { ServiceId } from '../kernel/di/container'
import { kernelBindings } from '../startup/kernelBindings'
import type { ServiceDouble } from './testKernel'

type Id = ServiceId<unknown> & symbol

const modules = import.meta.glob<Record<string, Id>>('../kernel/ids/I*.ts', { eager: true })

/** Every id is declared in a file of its own name. */
export const allServiceIds = Object.entries(modules).map(([path, module]) => module[/(\w+)\.ts$/.exec(path)![1]])
export const boundServiceIds = kernelBindings.map(([id]) => id as Id)

/** Answers whatever a constructor may want of it. With a `then` it would pass for a promise. */
const anything = new Proxy({}, { get: (_, name) => (name === 'then' ? undefined : () => Disposable.None) })

/** Doubles for the services that are bound elsewhere or have no class yet. */
export const missingServices: ServiceDouble[] = allServiceIds
  .filter((id) => !boundServiceIds.includes(id))
  .map((id) => [id, anything])
