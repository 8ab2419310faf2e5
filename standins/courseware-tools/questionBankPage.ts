import { choices, htmlPage } from '../frame/htmlPage'

const questions = [
  {
    questionTypeName: '单选题',
    question: '一年有几个季节？',
    option: 'A. 两个　　B. 三个　　C. 四个　　D. 五个',
    answer: 'C',
    analysis: '春、夏、秋、冬，一共四个季节。',
  },
  {
    questionTypeName: '单选题',
    question: '下面哪个分数最大？',
    option: 'A. 二分之一　　B. 三分之一　　C. 四分之一　　D. 五分之一',
    answer: 'A',
    analysis: '分子相同的分数，分母越小，分数越大。',
  },
  { questionTypeName: '计算题', question: '25 × 4 + 100 = ？', answer: '200', analysis: '先乘后加：25 × 4 = 100。' },
  {
    questionTypeName: '填空题',
    question: '床前明月光，疑是____。',
    answer: '地上霜',
    analysis: '出自李白的《静夜思》。',
  },
]

const cards = questions.map(
  ({ questionTypeName, question, option = '', answer, analysis }, index) =>
    `<label class="card" data-type="${questionTypeName}">
      <span class="row"><input type="checkbox" value="${index}"><span class="hint">${questionTypeName}</span></span>
      <strong>${question}</strong><span>${option}</span><span class="hint">答案：${answer}　${analysis}</span></label>`,
)

const types = Object.fromEntries(questions.map(({ questionTypeName }) => [questionTypeName, questionTypeName]))

/** Teachers tick questions. The page hands them over as pictures of twice their size. */
export const questionBankPage = htmlPage(
  '题库',
  `<main>${choices('type', { '': '全部', ...types })}
    <div class="cards" style="margin-top:16px;grid-template-columns:1fr;gap:12px">${cards.join('')}</div></main>
  <footer><span class="hint"></span><button class="main">插入试题</button></footer>`,
  `const questions = ${JSON.stringify(questions)}
  const picture = (text) => {
    if (!text) return undefined
    const canvas = document.createElement('canvas')
    canvas.width = 1340
    canvas.height = 100
    const context = canvas.getContext('2d')
    context.fillStyle = '#fff'
    context.fillRect(0, 0, 1340, 100)
    context.fillStyle = '#191d26'
    context.font = "36px 'Noto Sans SC', 'Noto Sans CJK SC', sans-serif"
    context.fillText(text, 0, 62, 1340)
    return canvas.toDataURL('image/jpeg')
  }
  const insert = document.querySelector('footer button')
  const chosen = () => [...document.querySelectorAll('.card :checked')].map(({ value }) => questions[value])
  const count = () => {
    document.querySelector('footer .hint').textContent = '已选 ' + chosen().length + ' 题'
    insert.disabled = chosen().length === 0
  }
  count()
  onchange = ({ target }) => {
    if (target.name !== 'type') return count()
    for (const card of document.querySelectorAll('.card')) {
      card.hidden = Boolean(target.value) && card.dataset.type !== target.value
    }
  }
  insert.onclick = () => {
    const batch = chosen().map(({ questionTypeName, question, option, answer, analysis }) => ({
      questionTypeName,
      captureProportion: 2,
      question: picture(question),
      option: picture(option),
      answer: picture(answer),
      analysis: picture(analysis),
    }))
    parent.postMessage(JSON.stringify({ name: 'InsertQuestionsAsync', params: [{ questions: batch }] }), '*')
  }`,
)
