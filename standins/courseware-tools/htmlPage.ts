/** One of the maker's tool pages. `script` runs when the page stands. */
export const htmlPage = (title: string, body: string, script: string) => `<!doctype html>
<html lang="zh-CN"><meta charset="utf-8"><title>${title}</title>
<style>
  body { margin: 0; padding: 24px; box-sizing: border-box; min-height: 100vh; font: 16px sans-serif; color: #191d26 }
  button { font: inherit; padding: 6px 16px; border: 0; border-radius: 6px; color: #fff; background: #1764e0 }
  .row { display: flex; flex-wrap: wrap; align-items: center; gap: 16px }
  figure { margin: 0; padding: 12px; border: 1px solid #e5e6eb; border-radius: 8px; text-align: center }
</style>
${body}
<script>${script}</script></html>`
