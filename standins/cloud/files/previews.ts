import { extname } from 'node:path'
import { Reply, type Routes } from '../../frame/routes'
import type { CloudNode, FileTree } from './fileTree'
import { fileUrl } from './listing'
import type { ObjectStorage } from './objectStorage'

const style = `body{margin:0;font:16px/1.75 sans-serif;color:#191d26;background:#f2f3f5}
iframe{display:block;border:0;width:100vw;height:100vh}
main{box-sizing:border-box;max-width:820px;min-height:100vh;margin:auto;padding:64px 72px;background:#fff;overflow-wrap:anywhere}
.text{font-size:20px;white-space:pre-wrap}
img{max-width:100%} table{border-collapse:collapse} td,th{border:1px solid #c9cdd4;padding:4px 12px}
.hint{display:grid;place-content:center;height:100vh;text-align:center;color:#4e5969}`

const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)
const hint = (text: string) => `<p class="hint">${escaped(text)}</p>`

/** Old editors write Chinese in an encoding of their own. */
function decodeText(bytes: Buffer) {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes)
  } catch {
    return new TextDecoder('gb18030').decode(bytes)
  }
}

async function wordPage(bytes: Buffer) {
  const { default: mammoth } = await import('mammoth')
  const { value: html } = await mammoth.convertToHtml({ buffer: bytes })
  return html ? `<main>${html}</main>` : hint('这份文档里没有文字')
}

async function previewOf(node: CloudNode, storage: ObjectStorage, origin: string) {
  switch (extname(node.name).toLowerCase()) {
    case '.txt':
      return `<main class="text">${escaped(decodeText(await storage.read(node.file!.key)))}</main>`
    case '.pdf': {
      const [address, query = ''] = fileUrl(origin, node).split('?')
      return `<iframe src="${escaped(`${address}/${encodeURIComponent(node.name)}?${query}`)}"></iframe>`
    }
    case '.docx':
      return wordPage(await storage.read(node.file!.key))
    default:
      return hint(`演示学校只能预览 Word、PDF 和文本文件。请下载“${node.name}”后打开。`)
  }
}

/** Pages that show a document without the program that made it. */
export const previewRoutes = (tree: FileTree, storage: ObjectStorage): Routes => ({
  'GET /preview/:file': async ({ params, origin }) => {
    const node = tree.find(params.file)
    const body = node?.file
      ? await previewOf(node, storage, origin).catch(() => hint(`“${node.name}”已损坏，无法预览`))
      : hint('文件不存在')
    const page = `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><title>${escaped(node?.name ?? '')}</title><style>${style}</style>${body}</html>`
    return new Reply(node?.file ? 200 : 404, Buffer.from(page), {
      'content-type': 'text/html;charset=utf-8',
      // Documents may come from anybody; what they bring along is shown, never run.
      'content-security-policy': `default-src 'none'; img-src data:; style-src 'unsafe-inline'; frame-src 'self'`,
    })
  },
})
