/*
 * Builds the page on which questions are ticked and sent off as pictures. The value of a checkbox
 * is an index into `questions`, which the script gets as JSON, so cards and questions must keep
 * the same order. Choosing a type only hides cards: a hidden one keeps its tick and is still
 * counted and inserted. On inserting, `picture` draws each text on a canvas that is first filled
 * with white, since JPEG has no transparency, and one message carries the whole batch.
 */
import { choices, htmlPage } from '../frame/htmlPage'

/**
 * A line break in a text starts a new row of the picture, and `picture` adds 60 pixels for each:
 * the reading passage with its 12 lines becomes 40 + 12 * 60 = 760 high, a one-line answer 100. A
 * question without `option` gets no picture, and JSON then leaves the field out.
 */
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
  {
    questionTypeName: '阅读题',
    question: [
      '读短文，回答问题。',
      '　　星期六早上，小雨和爷爷去河边种树。风很大，小树苗被吹得东倒西歪。',
      '小雨想用手扶住它，爷爷却摇摇头，从包里拿出三根竹竿，在树苗周围插成',
      '一圈，再用布条轻轻系住。',
      '　　“为什么不系紧一点呢？”小雨问。',
      '　　爷爷说：“树要自己站稳，根才会往深处长。我们只帮它挡一挡风。”',
      '　　小雨点点头，又提来半桶水，慢慢浇下去。',
      '　　第二年春天，他们又来到河边。小树已经比小雨高了，竹竿上的布条不知',
      '什么时候松开了，树却站得笔直，枝头冒出一片片嫩绿的叶子。',
      '（1）爷爷用什么办法帮小树挡风？',
      '（2）爷爷为什么不把布条系紧？用“——”画出他说的话。',
      '（3）第二年春天，小树有了哪些变化？请写出两处。',
    ].join('\n'),
    answer: '（1）插三根竹竿，用布条系住。（2）“树要自己站稳……”（3）长高了，长出了新叶。',
    analysis: '先读问题，再回到短文里找有关的句子。',
  },
]

/**
 * Only the first line of a question is shown, which keeps the card of the reading passage short.
 * The default for `option` keeps the word "undefined" off the card.
 */
const cards = questions.map(
  ({ questionTypeName, question, option = '', answer, analysis }, index) =>
    `<label class="card" data-type="${questionTypeName}">
      <span class="row"><input type="checkbox" value="${index}"><span class="hint">${questionTypeName}</span></span>
      <strong>${question.split('\n')[0]}</strong><span>${option}</span><span class="hint">答案：${answer}　${analysis}</span></label>`,
)

/**
 * Equal keys fall together, so the two questions of type 单选题 give one choice. Key and label are
 * the same text because the script compares the chosen value with `data-type`; the empty key added
 * below stands for no filter.
 */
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
    const lines = text.split('\\n')
    canvas.height = 40 + lines.length * 60
    const context = canvas.getContext('2d')
    context.fillStyle = '#fff'
    context.fillRect(0, 0, 1340, canvas.height)
    context.fillStyle = '#191d26'
    context.font = "36px 'Noto Sans SC', 'Noto Sans CJK SC', sans-serif"
    for (const [row, line] of lines.entries()) context.fillText(line, 0, 62 + row * 60, 1340)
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
