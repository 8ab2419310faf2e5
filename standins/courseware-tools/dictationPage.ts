import { htmlPage } from './htmlPage'

/** Word, how it is spoken, meaning. */
type ListedWord = [word: string, phoneticSymbol: string, meaning: string]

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

const settings = {
  soundEffect: { label: '声音', options: { female: '女声', male: '男声', mixed: '男女交替' } },
  time: { label: '朗读次数', options: { 1: '1 遍', 2: '2 遍', 3: '3 遍' } },
  interval: { label: '书写时间', options: { 1: '1 秒', 5: '5 秒', 10: '10 秒' } },
  mode: { label: '答案', options: { order: '按单元', disorder: '连续编号' } },
}

const selects = Object.entries(settings).map(([name, { label, options }]) => {
  const items = Object.entries(options).map(([value, text]) => `<option value="${value}">${text}</option>`)
  return `<label>${label} <select name="${name}">${items.join('')}</select></label>`
})

/** Teachers tick units of a textbook. The page opens on the words of a card that is shown again. */
export const dictationPage = htmlPage(
  '听写',
  `<form>
  <p class="row">
    <label>科目 <select name="language"><option value="english">英语</option><option value="chinese">语文</option></select></label>
    ${selects.join('\n')}
  </p>
  <div id="units"></div>
  <button>插入听写</button>
  </form>`,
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
    document.querySelector('#units').innerHTML = units.map(({ title, words }, index) =>
      '<p><label><input type="checkbox" value="' + index + '"' + (chosen.includes(title) ? ' checked' : '') + '> ' +
      title + '（' + words.map(({ word }) => word).join('、') + '）</label></p>').join('')
  }
  field('language').onchange = () => show([])
  show([])

  form.onsubmit = (event) => {
    event.preventDefault()
    const chosen = [...document.querySelectorAll(':checked[type=checkbox]')].map(({ value }) => units[value])
    if (chosen.length === 0) return
    const language = field('language').value
    const dictation = {
      language,
      count: chosen.reduce((sum, { words }) => sum + words.length, 0),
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
