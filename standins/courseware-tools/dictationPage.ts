/*
 * Builds one page, at load, whose script talks with the window around it through `postMessage`.
 * `show` rebuilds the units from the chosen language, and `count` follows each change of a tick.
 * Submitting posts the ticked units and settings as JSON text inside JSON text. An incoming
 * `SyncDictation` sets the language before it calls `show`, because `show` reads the language from
 * the form. `BrowserLoaded` is posted last, when `onmessage` is already set, so an answer to it
 * finds its handler.
 */
import { choices, htmlPage } from '../frame/htmlPage'

/** Word, how it is spoken, meaning. */
type ListedWord = [word: string, phoneticSymbol: string, meaning: string]

/**
 * Written into the page's script as JSON, so it may hold plain data only. The outer keys must
 * equal the values of the `language` choice. A unit's title is also how it is found again when a
 * card is shown, so a renamed unit loses its tick on older cards. Unit codes come from the
 * position: "rain" in the second unit gets the id `u2-rain`, and moving units changes such ids.
 */
const courses: Record<string, { versionName: string; units: Record<string, ListedWord[]> }> = {
  english: {
    versionName: '英语三年级上册',
    units: {
      'Unit 1. At school': [
        ['pencil', '/ˈpensl/', 'n. 铅笔'],
        ['teacher', '/ˈtiːtʃə/', 'n. 老师'],
        ['window', '/ˈwɪndəʊ/', 'n. 窗户'],
      ],
      'Unit 2. The weather': [
        ['rain', '/reɪn/', 'n. 雨；v. 下雨'],
        ['sunny', '/ˈsʌni/', 'adj. 晴朗的'],
      ],
    },
  },
  chinese: {
    versionName: '语文三年级上册',
    units: {
      '1 秋天的公园': [
        ['落叶', 'luò yè', '从树上落下来的叶子'],
        ['凉爽', 'liáng shuǎng', '清凉爽快'],
        ['菊花', 'jú huā', '秋天开放的花'],
      ],
      '2 小溪流': [
        ['清澈', 'qīng chè', '清而透明'],
        ['石头', 'shí tou', '岩石的碎块'],
      ],
    },
  },
}

/**
 * Each key becomes the name of a select, and the script reads and restores the settings by these
 * names. A setting that comes in without a select of its name would throw in `onmessage`, so a key
 * has to change in both directions at once. The first option of each is what a new page starts
 * with. `time` and `interval` leave the form as texts and are posted as numbers.
 */
const settings = {
  soundEffect: { label: '声音', options: { female: '女声', male: '男声', mixed: '男女交替' } },
  time: { label: '朗读次数', options: { 1: '1 遍', 2: '2 遍', 3: '3 遍' } },
  interval: { label: '书写时间', options: { 1: '1 秒', 5: '5 秒', 10: '10 秒' } },
  mode: { label: '答案', options: { order: '按单元', disorder: '连续编号' } },
}

/**
 * Runs once at load. `soundEffect` becomes a labelled select whose first item is `<option
 * value="female">女声</option>`.
 */
const selects = Object.entries(settings).map(([name, { label, options }]) => {
  const items = Object.entries(options).map(([value, text]) => `<option value="${value}">${text}</option>`)
  return `<label>${label} <select name="${name}">${items.join('')}</select></label>`
})

/** Teachers tick units of a textbook. The page opens on the words of a card that is shown again. */
export const dictationPage = htmlPage(
  '听写',
  `<form style="flex:1;display:flex;flex-direction:column"><main>
    ${choices('language', { english: '英语', chinese: '语文' })}
    <h1 style="margin:16px 0 12px"></h1>
    <div class="cards" id="units"></div>
    <div class="row" style="margin-top:16px">${selects.join('\n')}</div>
  </main>
  <footer><span class="hint"></span><button class="main">插入听写</button></footer></form>`,
  `const courses = ${JSON.stringify(courses)}
  const form = document.querySelector('form')
  const field = (name) => form.elements[name]
  let units = []

  const reading = (word, voice) => location.origin + '/media/readings/' + voice + '/' + encodeURIComponent(word)
  const wordsOf = (unitCode, list) => list.map(([word, phoneticSymbol, wordDesc]) => ({
    id: unitCode + '-' + word, word, phoneticSymbol, wordDesc, unitCode,
    americanVideoFemale: reading(word, 'female'), americanVideoMale: reading(word, 'male'),
  }))
  function show(chosen) {
    const course = courses[field('language').value]
    units = Object.entries(course.units).map(([title, list], index) => {
      const unitCode = 'u' + (index + 1)
      return { title, unitCode, words: wordsOf(unitCode, list) }
    })
    document.querySelector('h1').textContent = course.versionName
    document.querySelector('#units').innerHTML = units.map(({ title, words }, index) =>
      '<label class="card"><strong><input type="checkbox" value="' + index + '"' + (chosen.includes(title) ? ' checked' : '') +
      '> ' + title + '</strong><span>' + words.map(({ word }) => word).join('、') + '</span></label>').join('')
    count()
  }
  const ticked = () => [...document.querySelectorAll('#units :checked')].map(({ value }) => units[value])
  const countWords = (chosen) => chosen.reduce((sum, { words }) => sum + words.length, 0)
  function count() {
    document.querySelector('footer .hint').textContent = '已选 ' + countWords(ticked()) + ' 个词'
    document.querySelector('footer button').disabled = ticked().length === 0
  }
  form.onchange = ({ target }) => target.name === 'language' ? show([]) : count()
  show([])

  form.onsubmit = (event) => {
    event.preventDefault()
    const chosen = ticked()
    if (chosen.length === 0) return
    const language = field('language').value
    const dictation = {
      language,
      count: countWords(chosen),
      setting: { soundEffect: field('soundEffect').value, mode: field('mode').value,
        time: Number(field('time').value), interval: Number(field('interval').value) },
      user: { gradeName: '三年级', stageName: '小学', versionName: courses[language].versionName },
      units: chosen,
    }
    parent.postMessage(JSON.stringify({ name: 'InsertDictations', params: [JSON.stringify(dictation)] }), '*')
  }

  onmessage = ({ data }) => {
    const { type, payload } = JSON.parse(data)
    if (type !== 'SyncDictation') return
    field('language').value = payload.language
    for (const [name, value] of Object.entries(payload.setting)) field(name).value = value
    show(payload.units.map(({ title }) => title))
  }
  parent.postMessage(JSON.stringify({ name: 'BrowserLoaded', params: [] }), '*')`,
)
