/*
 * Checks how icons combine their own attributes with the properties they are given. Icons are
 * rendered to static markup, and only the opening svg tag is compared, so the drawings can change
 * without touching these cases.
 */
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import type { IconProps } from './createIcon'
import { sdkIcons } from './sdkIcons'

const { layout, toolbar, animation } = sdkIcons

/**
 * Cuts out the opening tag and drops the namespace, which would only lengthen the expected
 * strings. Markup without an svg tag makes this throw.
 */
const opening = (Icon: (props: IconProps) => React.ReactNode, props: IconProps = {}) =>
  renderToStaticMarkup(<Icon {...props} />)
    .match(/<svg[^>]*>/)![0]
    .replace(' xmlns="http://www.w3.org/2000/svg"', '')

// The markup is rendered while this list is built, so an icon that throws stops the file before
// any test is registered.
for (const [what, markup, expected] of [
  ['an icon has its own size', opening(layout.bottomAlign), '<svg width="16" height="16" fill="none">'],
  [
    'properties replace what an icon has by itself',
    opening(layout.bottomAlign, { width: '32', className: 'a', styles: { icon: 'b' } }),
    '<svg width="32" height="16" fill="none" class="a">',
  ],
  ['an uncoloured icon inherits its fill', opening(animation.order.playNot), '<svg width="16" height="16">'],
  [
    'a scaling icon takes its class from a style sheet',
    opening(toolbar.geometryRound, { styles: { icon: 'a' } }),
    '<svg width="200" height="200" viewBox="0 0 1024 1024" class="a">',
  ],
  [
    'a class of its own wins over that',
    opening(toolbar.geometryRound, { styles: { icon: 'a' }, className: 'b' }),
    '<svg width="200" height="200" viewBox="0 0 1024 1024" class="b">',
  ],
] as const)
  test(what, () => expect(markup).toBe(expected))
