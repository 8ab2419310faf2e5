import { htmlPage } from '../frame/htmlPage'

/** An activity of the platform. It can be played as soon as the page stands. */
export const activityPage = htmlPage(
  '课堂活动',
  `<style>main { display: grid; place-content: center; justify-items: center; gap: 24px; background: #e8f1ff; font-size: 24px }
    h1 { margin: 0; font-size: 36px; line-height: 48px } main button { height: 64px; padding: 0 32px; background: #fff }
    .right, .right:hover { background: #007f54; color: #fff } .wrong, .wrong:hover { background: #fdecec; color: #cb2a2a }</style>
  <main><h1>哪一个是水果？</h1><div class="row"><button>白菜</button><button name="right">苹果</button><button>土豆</button></div>
  <output>请选出正确的答案</output></main>`,
  `parent.postMessage({ type: 'readyToPlay' }, '*')
  onclick = ({ target }) => {
    if (target.tagName !== 'BUTTON') return
    for (const button of document.querySelectorAll('button')) button.className = ''
    target.className = target.name || 'wrong'
    document.querySelector('output').textContent = target.name ? '答对了！' : '再想一想。'
  }`,
)
