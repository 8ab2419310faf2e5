import { afterEach, expect, test } from 'vitest'
import { stylesFor } from './stylesFor'

const sheet = document.createElement('style')
const page = document.createElement('div')
afterEach(() => {
  sheet.remove()
  page.remove()
})

test('markup looks the same elsewhere, also by nested rules', () => {
  sheet.textContent = `
    .card, .sheet {
      color: rgb(1, 1, 1);
      .name { color: rgb(2, 2, 2); }
      &.open > b { color: rgb(3, 3, 3); }
      @media (min-width: 1px) { opacity: 0.5; }
    }
    .elsewhere { color: red; }`
  page.innerHTML = '<div class="card open"><i class="name"></i><b></b></div>'
  document.body.append(sheet, page)
  const styles = stylesFor(page)
  expect(styles).not.toContain('elsewhere')

  const copy = page.attachShadow({ mode: 'open' })
  copy.innerHTML = `<style>${styles}</style>${page.innerHTML}`
  const colors = ['.card', '.name', 'b'].map((selector) => getComputedStyle(copy.querySelector(selector)!).color)
  expect(colors).toEqual(['rgb(1, 1, 1)', 'rgb(2, 2, 2)', 'rgb(3, 3, 3)'])
  expect(getComputedStyle(copy.querySelector('.card')!).opacity).toBe('0.5')
})
