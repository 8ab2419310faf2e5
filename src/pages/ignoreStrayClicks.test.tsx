import { useState } from 'react'
import { flushSync } from 'react-dom'
import { expect, onTestFinished, test, vi } from 'vitest'
import { ignoreStrayClicks } from '@shared/ignoreStrayClicks'
import { draw } from './ui-kit/testing/draw'

/** Clicks again and again on whatever lies there by then. */
function clickAt(place: string, times: number) {
  for (let detail = 1; detail <= times; detail++) {
    for (const name of ['mousedown', 'mouseup', 'click']) {
      const event = new MouseEvent(name, { bubbles: true, cancelable: true, detail })
      flushSync(() => document.querySelector(place)!.dispatchEvent(event))
    }
  }
}

test('a double click marks no words, but in text fields and where they may be copied, and leaves sliders alone', () => {
  onTestFinished(ignoreStrayClicks(window))
  draw(
    <>
      <p>暂无文件</p>
      <textarea defaultValue="作业" />
      <input type="range" />
      <blockquote style={{ userSelect: 'text' }}>老师好</blockquote>
    </>,
  )
  const marks = (place: string) => {
    const event = new MouseEvent('mousedown', { bubbles: true, cancelable: true, detail: 2 })
    return document.querySelector(place)!.dispatchEvent(event)
  }
  expect(['p', 'textarea', 'input', 'blockquote'].map(marks)).toEqual([false, true, true, true])
})

test('a double click neither ends what it began nor answers the question that it opened', () => {
  onTestFinished(ignoreStrayClicks(window))
  const [end, agree, enlarge] = [vi.fn(), vi.fn(), vi.fn()]
  function Tools() {
    const [isRunning, setRunning] = useState(false)
    const [isAsking, setAsking] = useState(false)
    const [points, setPoints] = useState(8)
    return (
      <>
        <button id="toggle" onClick={() => (isRunning ? end() : setRunning(true))}>
          {isRunning ? '结束录屏' : '录屏'}
        </button>
        <div id="middle">
          {isAsking ? (
            <button key="answer" onClick={agree}>
              确 定
            </button>
          ) : (
            <button key="ask" onClick={() => setAsking(true)}>
              确 定
            </button>
          )}
        </div>
        <button id="zoom" onClick={enlarge}>
          放大
        </button>
        <button id="points" onClick={() => setPoints(points + 1)}>
          {points} 分
        </button>
      </>
    )
  }
  draw(<Tools />)

  clickAt('#toggle', 2)
  expect(end).not.toHaveBeenCalled()
  clickAt('#toggle', 1)
  expect(end).toHaveBeenCalledOnce()

  clickAt('#middle button', 2)
  expect(agree).not.toHaveBeenCalled()
  clickAt('#middle button', 1)
  expect(agree).toHaveBeenCalledOnce()

  clickAt('#zoom', 3)
  expect(enlarge).toHaveBeenCalledTimes(3)

  clickAt('#points', 3)
  expect(document.querySelector('#points')!.textContent).toBe('11 分')
})

test('a quick finger is heard on the next control, too', () => {
  onTestFinished(ignoreStrayClicks(window))
  const write = vi.fn()
  draw(['a', 'b'].map((key) => <button key={key} onClick={() => write(key)} />))
  document.querySelectorAll('button').forEach((button, index) => {
    button.getBoundingClientRect = () => ({ left: 40 * index, right: 40 * index + 39, top: 0, bottom: 40 }) as DOMRect
    // Taps so close to each other are counted together.
    for (const name of ['mousedown', 'mouseup', 'click'])
      button.dispatchEvent(new MouseEvent(name, { bubbles: true, detail: index + 1, clientX: 30 + 15 * index }))
  })
  expect(write.mock.calls).toEqual([['a'], ['b']])
})

test('whoever hears a press hears its end, although something has come up meanwhile', () => {
  onTestFinished(ignoreStrayClicks(window))
  const release = vi.fn()
  draw(
    <>
      <button />
      <p />
    </>,
  )
  const send = (name: string, place: string, detail: number) =>
    document.querySelector(place)!.dispatchEvent(new MouseEvent(name, { bubbles: true, detail }))
  document.addEventListener('mouseup', release, { once: true })
  send('mousedown', 'button', 1)
  send('mousedown', 'button', 2)
  send('mouseup', 'p', 2)
  expect(release).toHaveBeenCalledOnce()
})
