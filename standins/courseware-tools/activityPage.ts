import { htmlPage } from './htmlPage'

/** An activity of the platform. It can be played as soon as the page stands. */
export const activityPage = htmlPage(
  '活动',
  `<h1>哪一个是水果？</h1><div class="row"><button>白菜</button><button name="right">苹果</button><button>土豆</button></div>
  <p><output></output></p>`,
  `parent.postMessage({ type: 'readyToPlay' }, '*')
  onclick = ({ target }) => {
    if (target.tagName === 'BUTTON') document.querySelector('output').textContent = target.name ? '答对了！' : '再想一想。'
  }`,
)
