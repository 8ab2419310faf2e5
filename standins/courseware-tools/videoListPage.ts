/*
 * Builds the page of films from `films`, with a choice of subjects that hides the other cards. A
 * button carries the film's id as its name and the title as its value, and a click posts both as
 * an `InsertVideo` record with a full address.
 */
import { films } from '../media/films'
import { choices, htmlPage } from '../frame/htmlPage'

/**
 * Films of the same subject share a key, so each subject is offered once.
 */
const subjects = Object.fromEntries(Object.values(films).map(({ subject }) => [subject, subject]))

/**
 * The `#t=` part makes the still show a place at three quarters of the film: 8 seconds give
 * `#t=6`.
 */
const cards = Object.entries(films).map(
  ([id, { name, subject, seconds }]) => `<article class="card" data-subject="${subject}">
    <video src="/media/films/${id}.mp4#t=${seconds * 0.75}" muted loop preload="auto"></video>
    <strong>${name}</strong>
    <span class="hint">${subject} · ${seconds} 秒</span>
    <button class="main" name="${id}" value="${name}">插入</button>
  </article>`,
)

/** The list of teaching videos. A film plays while the pointer is on it. */
export const videoListPage = htmlPage(
  '教学视频',
  `<main>${choices('subject', { '': '全部', ...subjects })}<div class="cards" style="margin-top:16px">${cards.join('')}</div></main>`,
  `const list = document.querySelector('.cards')
  onchange = ({ target }) => {
    for (const card of list.children) card.hidden = Boolean(target.value) && card.dataset.subject !== target.value
  }
  for (const film of list.querySelectorAll('video')) {
    const card = film.parentElement
    // A pointer that leaves at once cuts the start short.
    card.onmouseenter = () => film.play().catch(() => {})
    card.onmouseleave = () => film.pause()
  }
  list.onclick = ({ target: { name: id, value: name } }) => {
    if (!id) return
    parent.postMessage({ InsertVideo: { name, url: location.origin + '/media/films/' + id + '.mp4' } }, '*')
  }`,
)
