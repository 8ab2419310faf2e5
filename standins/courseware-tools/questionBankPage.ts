import { htmlPage } from './htmlPage'

const questions = [
  {
    questionTypeName: '单选题',
    question: '一年有几个季节？',
    option: 'A. 两个　　B. 三个　　C. 四个　　D. 五个',
    answer: 'C',
    analysis: '春、夏、秋、冬，一共四个季节。',
  },
  { questionTypeName: '计算题', question: '25 × 4 + 100 = ？', answer: '200' },
  {
    questionTypeName: '填空题',
    question: '床前明月光，疑是____。',
    answer: '地上霜',
    analysis: '出自李白的《静夜思》。',
  },
]

/** Teachers tick questions. The page hands them over as pictures of twice their size. */
export const questionBankPage = htmlPage(
  '题库',
  `${questions.map(({ question }, index) => `<p><label><input type="checkbox" value="${index}"> ${question}</label></p>`).join('')}
  <button>插入试题</button>`,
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
    context.font = '36px sans-serif'
    context.fillText(text, 0, 62)
    return canvas.toDataURL('image/jpeg')
  }
  document.querySelector('button').onclick = () => {
    const chosen = [...document.querySelectorAll(':checked')].map(({ value }) => questions[value])
    const batch = chosen.map(({ questionTypeName, question, option, answer, analysis }) => ({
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
