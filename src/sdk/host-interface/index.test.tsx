/*
 * Loads the whole public entry at once and checks that no export is undefined and that a helper, a
 * text creator and a view work.
 */
import { renderToString } from 'react-dom/server'
import { expect, test } from 'vitest'
import * as sdk from '.'

test('code outside of the SDK gets helpers, views and texts from one place', () => {
  expect(Object.entries(sdk).filter(([, piece]) => piece === undefined)).toEqual([])
  expect(sdk.md5('a')).toBe('0cc175b9c0f1b6a831c399e269772661')
  const text = sdk.richTextSaveInfoCreator({ text: '大家好' })
  expect(JSON.stringify(text)).toContain('大家好')
  expect(renderToString(<sdk.SafeImage src="/cat.png" />)).toContain('/cat.png')
})
