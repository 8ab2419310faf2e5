import { expect, test } from 'vitest'
import type { RelayChannel } from '@shared/exposed'
import { CrossWindowMessageRegistry, type MessageListener } from './CrossWindowMessageRegistry'

const registeredBy = (childWindowKey: string, listener: MessageListener) => Object.assign(listener, { childWindowKey })

test('a message reaches every listener once, with copies of records and the functions themselves', () => {
  const registry = new CrossWindowMessageRegistry()
  const heard: unknown[][] = []
  const listener = (...args: unknown[]) => void heard.push(args)
  registry.on('lesson', listener)
  registry.on('lesson', listener)
  registry.once('lesson', (...args) => void heard.push(args))

  const confirm = () => {}
  const record = { name: 'Fractions', confirm }
  registry.send('lesson', 'main', record, confirm, 0)
  const expected = [{ childWindowKey: 'main' }, { name: 'Fractions' }, confirm, 0]
  expect(heard).toEqual([expected, expected])
  registry.send('lesson', 'main')
  expect(heard).toHaveLength(3)
})

test('a name is answered by its first handler, until the window of that handler closes', async () => {
  const registry = new CrossWindowMessageRegistry()
  registry.handle(
    'q',
    registeredBy('a', async (_sender, x) => x + 1),
  )
  registry.handle('q', () => 'too late')
  expect(await registry.invoke('q', 'b', 1)).toBe(2)

  registry.offAllByChildWindowKey('a')
  await expect(registry.invoke('q', 'b')).rejects.toBe('invoke q: no handler to handle')
  expect(() => registry.invokeSync('q', 'b')).toThrow('no handler to handle')

  registry.handleOnce('q', () => 'once')
  expect([await registry.invoke('q', 'b'), await registry.invoke('q', 'b').catch(String)]).toEqual([
    'once',
    'invoke q: no handler to handle',
  ])
})

test('messages from outside the process are delivered and answered through the relay', async () => {
  const registry = new CrossWindowMessageRegistry()
  const answers: unknown[] = []
  let send!: Parameters<RelayChannel['listenSend']>[0]
  let invoke!: Parameters<RelayChannel['listenInvoke']>[0]
  registry.regisCrossWindowMessageChannel({
    listenSend: (handler) => void (send = handler),
    listenInvoke: (handler) => void (invoke = handler),
    sendInvokeResultWithSuccess: (id, values) => void answers.push([id, values]),
    sendInvokeResultWithWithError: (id, reason) => void answers.push([id, reason]),
  } as Partial<RelayChannel> as RelayChannel)

  registry.on('click-tray', (sender) => answers.push(sender))
  registry.handle('sum', (_sender, a, b) => a + b)
  registry.handle('broken', () => Promise.reject(new Error('no room')))
  send('click-tray', [])
  invoke('sum', 'sum-1', [1, 2])
  invoke('broken', 'broken-1', [])
  await new Promise((resolve) => setTimeout(resolve))
  expect(answers).toEqual([{ childWindowKey: '__otherProcessWindow__' }, ['sum-1', 3], ['broken-1', 'no room']])
})
