import { htmlPage } from './htmlPage'

/** Each experiment is a body that swings or moves, as a drawing of 200 x 120. */
const experiments: Record<string, { title: string; drawing: string }> = {
  pendulum: {
    title: '单摆',
    drawing: `<g><path d="M100 10V90" stroke="#4e5969"/><circle cx="100" cy="94" r="10" fill="#1764e0"/>
      <animateTransform attributeName="transform" type="rotate" values="30 100 10;-30 100 10;30 100 10" dur="2s"
        calcMode="spline" keySplines=".45 0 .55 1;.45 0 .55 1" repeatCount="indefinite"/></g>`,
  },
  slope: {
    title: '斜面上的小球',
    drawing: `<path d="M20 30L180 110H20z" fill="#e5e6eb"/><circle r="9" fill="#ff7d00" transform="translate(28 24)">
      <animateMotion path="M0 0L148 74" dur="3s" calcMode="spline" keySplines=".6 0 1 .7" repeatCount="indefinite"/></circle>`,
  },
}

export const experimentPicture = (name: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 120" style="max-height:60vh">${experiments[name]?.drawing ?? ''}</svg>`

export const experimentPage = (name: string) =>
  htmlPage(
    experiments[name]?.title ?? '实验',
    `<h1>${experiments[name]?.title ?? '没有这个实验'}</h1>${experimentPicture(name)}`,
    '',
  )

/** The list from which teachers pick an experiment. */
export const experimentListPage = htmlPage(
  '仿真实验',
  `<div class="row">${Object.entries(experiments)
    .map(
      ([name, { title }]) =>
        `<figure><img src="/embedpc3/pictures/${name}" width="200" alt=""><p>${title}</p><button name="${name}" value="${title}">插入</button></figure>`,
    )
    .join('')}</div>`,
  `onclick = ({ target: { name, value: title } }) => {
    if (!name) return
    const editUrl = location.origin + '/embedpc3/experiments/' + name
    const thumbnail = location.origin + '/embedpc3/pictures/' + name
    parent.postMessage({ InsertExperiment: { title, thumbnail, editUrl, displayUrl: editUrl } }, '*')
  }`,
)
