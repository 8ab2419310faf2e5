import { type Handler, Reply, type Routes } from '../frame/routes'
import { phonePage } from './phone/phonePage'

/** Pages of the platform's web sites that the client opens in the browser. */
const titles = {
  '/': '演示学校管理平台',
  '/privacy-policy': '隐私政策',
  '/user-agreement': '用户协议',
  '/help': '帮助文档',
}

const style = `body{font:18px sans-serif;color:#333;display:grid;place-content:center;justify-items:center;gap:16px;height:100vh;margin:0}
button{font:inherit;padding:8px 24px}`

const answerWith =
  (html: string): Handler =>
  () =>
    new Reply(200, Buffer.from(html), { 'content-type': 'text/html;charset=utf-8' })

const page = (title: string, content: string) =>
  answerWith(
    `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><title>${title}</title><style>${style}</style><h1>${title}</h1>${content}</html>`,
  )

export const webPages: Routes = {
  ...Object.fromEntries(
    Object.entries(titles).map(([path, title]) => [`GET ${path}`, page(title, '<p>这是本机上的演示学校。</p>')]),
  ),
  /** The AI-learning site tells the client that embeds it when a task is published. */
  'GET /home': page('AI 学习', `<button onclick="parent.postMessage('publishTask', '*')">发布任务</button>`),
  'GET /phone': answerWith(phonePage),
}
