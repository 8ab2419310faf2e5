import 'reflect-metadata'
import { Container, type ServiceIdentifier } from 'inversify'

export { ContainerModule, inject, injectable, unmanaged } from 'inversify'

/** Names a service and carries its interface. Each id module exports an interface and an id under one name. */
export type ServiceId<T> = ServiceIdentifier<T>

/** The one container of the page. Read it at the moment of use: `resetContainer` puts a new one in its place. */
export let orvuDepsContainer = new Container()

/** Services that were handed out before keep working with their old collaborators. */
export function resetContainer() {
  orvuDepsContainer = new Container()
}
