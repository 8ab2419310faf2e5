/** Under which ids each page finds its content, by the page's own id in the address. */
const pages = {
  d65844ca6cbd47a49a460c5378cce9aa: {
    game: 'choice',
    title: '33b8a89b-efdc-4e3f-b6d1-0cb6cfcb4c01',
    questions: '688d16fc-36c8-4781-b4f4-eff629790713',
    answers: 'b5478cb4-2fc5-4923-97e7-d7cff2f4d4af',
    formulas: '391e62c5-3b61-4b56-b2cf-2c363811e5fd',
    seconds: '713cccac-2cad-4b87-8f19-c2facee863be',
  },
  '2670c0d0c0e6417ebc64b06c30b3a861': {
    game: 'judge',
    title: '76bc47b7-86a8-4ed4-b10d-606064aa2eaa',
    questions: '1ea815f4-0a8d-41eb-a83f-b245dc11b12f',
    formulas: '3764c992-f271-4b37-bdbf-08548a8c929d',
    seconds: 'debeaecf-d9eb-4b66-ab8d-436ed073ce2b',
    players: 'fb730973-df98-4adc-8b1b-a4922cad0a5a',
  },
  db83cbb5c96e47959e55974cb18f32b2: {
    game: 'catch',
    title: 'bd116774-1fae-40bf-90ea-cd69cf51144c',
    right: '0c417e8e-4d88-446c-9e81-c22c564c94ef',
    wrong: 'f2ef4a6e-de48-4175-86b6-adb55103909b',
    formulas: 'b893ee9b-998c-4b3a-b168-eecbf9f38185',
    pictures: 'd3a8d611-8d58-434e-be5f-8c639bbad911',
    stars: 'f9be1511-6908-4849-b7ca-1b56717388b1',
  },
}

/**
 * The script depends on these class names and ids. An option in `.falling` starts above `main` and
 * ends at its lower edge; the end of that animation removes it, and the last one to go finishes
 * the game. `.paused` freezes the animation, so no end event comes and the game waits. The
 * duration is set by the script on each element, so `fall` names none here. `touch-action: none`
 * keeps the browser from taking a touch for scrolling or zooming. The two columns put the first
 * footer, side 0, on the left, in line with the half where its options fall.
 */
const style = `
  body { margin: 0; height: 100vh; display: grid; grid-template: auto 1fr auto / 1fr 1fr; overflow: hidden;
    background: #e8f1ff; color: #191d26; font: 24px sans-serif; text-align: center; touch-action: none; user-select: none }
  h1 { grid-column: 1 / 3; margin: 24px; font-size: 36px; white-space: pre-line }
  main { grid-column: 1 / 3; position: relative; overflow: hidden; display: flex; flex-direction: column; align-items: center;
    justify-content: center; gap: 16px }
  footer { padding: 16px; color: #fff; background: #cb2a2a }
  footer + footer { background: #1764e0 }
  /* Before the start and at the end the player's tools lie over the bottom. */
  footer:not(:has(button)) { padding-bottom: 88px }
  button { margin: 4px; padding: 8px 24px; border: 0; border-radius: 8px; background: #fff; color: #191d26; font: inherit }
  button:disabled { opacity: .4 }
  main > button { background: #1764e0; color: #fff }
  #end, #pause { position: fixed; top: 16px; z-index: 1; font-size: 16px }
  #end { right: 16px }
  #pause { left: 16px }
  .falling { position: absolute; top: -80px; animation: fall linear forwards }
  .falling button { background: #fff; color: #191d26 }
  .falling img { display: block; height: 48px; margin: auto }
  .paused .falling { animation-play-state: paused }
  @keyframes fall { to { top: 100% } }`

/** Runs in the page. `ids` is the entry of `pages`. */
const script = `
  const $ = (selector) => document.querySelector(selector)
  const tell = (type) => parent.postMessage({ type }, '*')
  const html = (cell) => cell.type ? cell.val : Object.assign(document.createElement('p'), { textContent: cell.val }).innerHTML
  const main = $('main')
  const sides = [...document.querySelectorAll('footer')]
  let content, players, scores, timer, pause

  onmessage = ({ source, data }) => {
    if (source !== parent || !data.transfer) return
    content = data.transfer
    $('h1').textContent = content.variables[ids.title].val
    players = content.lists?.[ids.players]?.data ?? ['红队', '蓝队']
    sides.forEach((_, side) => show(side))
    offer('开始', start)
  }

  const show = (side, ...buttons) => {
    sides[side].textContent = players[side] + '：' + (scores?.[side] ?? 0) + ' 分'
    sides[side].append(document.createElement('br'), ...buttons)
  }
  const button = (cell, onclick) => Object.assign(document.createElement('button'), { innerHTML: html(cell), onclick })
  const offer = (text, onclick) => main.append(button({ val: text }, onclick))
  /** Counts from the press on. While one side holds a finger on the board, the other side's would make no click. */
  const playButton = (cell, onpress) => {
    const result = button(cell, ({ detail }) => detail === 0 && onpress())
    result.onpointerdown = (event) => event.button === 0 && !result.disabled && onpress()
    return result
  }

  function start() {
    scores = [0, 0]
    sides.forEach((_, side) => show(side))
    $('#end').hidden = false
    tell('gameStart')
    ids.game === 'catch' ? rain() : ask(questions())
  }

  /** Also in the middle of a game: the player's tools are hidden until then. */
  function finish() {
    clearInterval(timer)
    clearTimeout(pause)
    $('#end').hidden = true
    $('#pause')?.remove()
    const [one, other] = scores
    main.textContent = one === other ? '平局！' : players[one > other ? 0 : 1] + '获胜！'
    sides.forEach((_, side) => show(side))
    tell('activityFinish')
    // The last presses of the game start no other one.
    pause = setTimeout(() => offer('再来一次', start), 800)
  }

  function questions() {
    const { tables, variables } = content
    const seconds = variables[ids.seconds]?.val ?? tables[ids.seconds].data[0].cells[0].val
    const formulas = tables[ids.formulas].data
    const shown = (cell, formula) => formula?.val ? formula : cell
    if (ids.game === 'choice') return tables[ids.questions].data.map(({ cells }, row) => {
      const all = cells.map((cell, place) => shown(cell, formulas[row].cells[place]))
      const isRight = tables[ids.answers].data[row].cells.map(({ val }) => val === '1')
      return { seconds, text: all[4], options: all.slice(0, 4), isRight }
    })
    // The formulas of the right statements come first.
    const rows = tables[ids.questions].data
    const inOrder = [...rows.filter(({ cells }) => cells[1].val === '1'), ...rows.filter(({ cells }) => cells[1].val !== '1')]
    return rows.map((row) => ({
      seconds,
      text: shown(row.cells[0], formulas[inOrder.indexOf(row)].cells[0]),
      options: [{ val: '对' }, { val: '错' }],
      isRight: [row.cells[1].val === '1', row.cells[1].val === '2'],
    }))
  }

  /** Both sides may answer once. The first right answer counts. */
  function ask([question, ...others]) {
    if (!question) return finish()
    const { text, options, isRight } = question
    let { seconds } = question
    const open = new Set([0, 1])
    const next = (verdict) => {
      clearInterval(timer)
      open.clear()
      for (const each of document.querySelectorAll('footer button')) each.disabled = true
      main.textContent = verdict
      pause = setTimeout(() => ask(others), 800)
    }
    const answer = (side, option) => {
      if (!open.delete(side)) return
      for (const each of sides[side].querySelectorAll('button')) each.disabled = true
      if (isRight[option]) {
        scores[side]++
        show(side)
        next('答对了！')
      } else if (open.size === 0) next('都答错了')
    }
    main.innerHTML = html(text) + '<output></output>'
    const tick = () => {
      $('output').textContent = seconds + ' 秒'
      if (seconds-- <= 0) next('时间到！')
    }
    sides.forEach((_, side) =>
      show(side, ...options.flatMap((cell, option) => (cell.val === '' ? [] : playButton(cell, () => answer(side, option))))))
    tick()
    timer = setInterval(tick, 1000)
  }

  /** Options fall on both sides: the right ones are to be caught. */
  function rain() {
    main.textContent = ''
    const { lists, variables } = content
    const right = lists[ids.right].data
    const texts = [...right, ...lists[ids.wrong].data]
    const fallMs = 13000 - 2000 * variables[ids.stars].val
    texts.forEach((text, index) => [0, 1].forEach((side) => {
      const formula = lists[ids.formulas].data[index]
      const option = playButton(formula || { val: text }, () => {
        if (main.classList.contains('paused')) return
        option.disabled = true
        scores[side] += index < right.length ? 1 : -1
        show(side)
      })
      const picture = lists[ids.pictures].data[index]
      if (picture) option.prepend(Object.assign(new Image(), { src: picture }))
      const place = document.createElement('div')
      place.className = 'falling'
      place.style = 'left:' + (side * 50 + 5 + (index * 37) % 30) + '%;animation-duration:' + fallMs + 'ms;animation-delay:' +
        (index * fallMs) / 4 + 'ms'
      place.onanimationend = () => {
        place.remove()
        if (!$('.falling') && !$('#end').hidden) finish()
      }
      place.append(option)
      main.append(place)
    }))
    main.classList.remove('paused')
    const pauseButton = button({ val: '暂停' }, () => {
      const isPaused = main.classList.toggle('paused')
      pauseButton.textContent = isPaused ? '继续' : '暂停'
      tell(isPaused ? 'activityPause' : 'activityContinue')
    })
    pauseButton.id = 'pause'
    document.body.append(pauseButton)
  }`

/** Plays a slide's activity for two sides. Nothing for an id that no page has. */
export function contestPage(id: string): string | undefined {
  // An own-property check, because a plain lookup would also find inherited names such as
  // `toString`. The fields of an entry steer how the script reads the posted content. Without
  // `players` the sides get default names, and `seconds` is looked up among the variables first,
  // then in a table. In the judge game, formulas are stored with those of the right statements
  // first: for rows marked 1, 2, 1 the order is row 0, row 2, row 1, so row 1 takes formula 2 and
  // row 2 takes formula 1. The questions themselves keep their own order.
  if (!Object.hasOwn(pages, id)) return undefined
  // JSON is also a valid script literal, so the entry can become a constant of the page. Its
  // `game` picks the path: `catch` runs `rain`, the others go through `questions` to `ask`. There,
  // 10 seconds show at once and time is up ten ticks later, and `open` holds the sides that may
  // still answer. In `rain`, a `stars` value of 3 gives a fall of 13000 - 6000 = 7000 ms, and
  // option 2 starts after 2 × 7000 / 4 = 3500 ms. A right catch adds a point and a wrong one takes
  // a point off, so scores can go below zero.
  const ids = JSON.stringify(pages[id as keyof typeof pages])
  // The elements stand before the script, which looks up `main` and the footers as soon as it
  // runs. The last line needs `$` from the script, so it comes after it. `#end` lies outside
  // `main`, because each question clears `main`. Ending early also clears `timer` and `pause`, or
  // the next question would still appear after its 800 ms break. A press counts on `pointerdown`;
  // the click that follows a pointer has a `detail` above 0 and is ignored, while a click from the
  // keyboard has 0 and counts. The script goes in as it is, so it must not contain a closing
  // script tag.
  return `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><title>课堂活动</title><style>${style}</style>
<body><h1></h1><button id="end" hidden>结束</button><main></main><footer></footer><footer></footer><script>const ids = ${ids};${script}
  $('#end').onclick = finish</script></body></html>`
}
