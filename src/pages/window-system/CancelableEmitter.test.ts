import { expect, test } from 'vitest'
import { CancelableEmitter } from './CancelableEmitter'

test('listeners may rewrite an operation or veto it', async () => {
  const emitter = new CancelableEmitter<{ rename: string }>()
  const heard: string[] = []
  emitter.on('rename', (name) => void heard.push(name))
  emitter.on('rename', async (name) => ({ args: `${name}!` }), true)
  expect(await emitter.emitSync('rename', 'a')).toEqual({ success: true, args: 'a!' })

  emitter.on('rename', () => ({ canceled: true }), true)
  expect(await emitter.emitSync('rename', 'b')).toEqual({ success: false, args: 'b' })
  emitter.removeAllListeners()
  emitter.on('rename', () => Promise.reject(new Error('disk full')))
  expect(await emitter.emitSync('rename', 'c')).toEqual({ success: false, args: 'c' })
  expect(heard).toEqual(['a!'])
})

test('a listener for once hears one event, and removing a listener spares the round that is under way', () => {
  const emitter = new CancelableEmitter<{ tick: undefined }>()
  const heard: string[] = []
  const second = () => void heard.push('second')
  emitter.once('tick', () => {
    heard.push('first')
    emitter.off('tick', second)
    emitter.emit('tick')
  })
  emitter.on('tick', second)
  emitter.emit('tick')
  expect(heard).toEqual(['first', 'second'])
})
