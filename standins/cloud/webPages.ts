/*
 * Maps request paths to small HTML pages. The markup is put together once, when the module loads,
 * and each request gets a new reply with the same content.
 */
import { htmlPage } from '../frame/htmlPage'
import { type Handler, Reply, type Routes } from '../frame/routes'
import { teachers } from '../school'
import { phonePage } from './phone/phonePage'

/**
 * `Buffer.from` encodes the string as UTF-8, so the charset in the header has to stay the same.
 */
const answerWith =
  (html: string): Handler =>
  () =>
    new Reply(200, Buffer.from(html), { 'content-type': 'text/html;charset=utf-8' })

/**
 * Title and paragraphs go in as markup, which the links and bold words below rely on. A literal
 * `<` or `&` must therefore be written as an entity.
 */
const text = (title: string, ...paragraphs: string[]) =>
  answerWith(
    htmlPage(
      title,
      `<main style="width:100%;max-width:720px;margin:24px auto;display:grid;align-content:start;gap:12px;font-size:16px;line-height:28px">
        <h1 style="font-size:20px;margin:0">${title}</h1>${paragraphs.map((words) => `<p>${words}</p>`).join('')}</main>`,
    ),
  )

/**
 * One paragraph for each teacher, spread into the start page. It is read at load time, so later
 * changes to `teachers` don't show.
 */
const accounts = teachers.map(
  ({ realName, username, password }) => `${realName}：账号 <b>${username}</b>，密码 <b>${password}</b>`,
)

/** Pages of the platform's web sites that the client opens in the browser. */
export const webPages: Routes = {
  'GET /': text(
    '演示学校管理平台',
    '这所学校只在这台电脑上，供您熟悉软件。班级、学生、机房和设备都已经准备好，不需要在这里管理。',
    ...accounts,
    '<a href="/phone">打开老师的手机</a>，可以扫码登录，也可以把手机画面投到课堂上。',
  ),
  'GET /help': text(
    '帮助文档',
    '登录后选择班级，点击“进入授课”，十二位演示学生就会到齐。他们会提交作业、回答问题、参加考试和讨论。',
    '在“功能设置”中允许学生举手后，会不时有学生举手。在“关于”中可以练习一次软件更新。',
    '<a href="/phone">打开老师的手机</a>，可以扫码登录，也可以投屏。',
  ),
  'GET /device/bind': text('设备绑定', '这台电脑已经属于演示学校的机房，不需要再绑定。'),
  'GET /privacy-policy': text('隐私政策', '演示学校的数据只保存在这台电脑上，不会发送到别处。'),
  'GET /user-agreement': text('用户协议', '演示学校仅用于熟悉软件。'),
  /** The AI-learning site tells the client that embeds it when a task is published. */
  'GET /home': answerWith(
    htmlPage(
      'AI 学习',
      `<main style="display:grid;place-content:center;justify-items:center;gap:16px"><h1>AI 学习</h1>
        <button class="main">发布任务</button></main>`,
      `document.querySelector('button').onclick = () => parent.postMessage('publishTask', '*')`,
    ),
  ),
  'GET /phone': answerWith(phonePage),
}
