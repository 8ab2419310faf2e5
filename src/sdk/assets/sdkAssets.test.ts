/*
 * Checks the asset table against the public folder: each address must lead to a file named by its
 * content's hash, and only the known pairs may share a file.
 */
import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { expect, test } from 'vitest'
import type { AssetKey } from './AssetKey'
import { getAssetInfo, sdkAssets } from './sdkAssets'

const publicFolder = resolve(import.meta.dirname, 'public')

test('every asset has a file, which is named by the hash of its content', () => {
  const addresses = Object.values(sdkAssets)
  expect(addresses).toHaveLength(1016)
  // Shared files are read once. A missing file makes the read throw, which fails the test too. The
  // leading slash is cut off because resolve would otherwise take the address as absolute and
  // ignore the public folder.
  const wrong = [...new Set(addresses)].filter((address) => {
    const hash = createHash('md5')
      .update(readFileSync(resolve(publicFolder, address.slice(1))))
      .digest('hex')
    return !/^\/orvu-cloud_assets\/\w{32}(\.mp3|\.png)?$/.test(address) || !address.includes(hash)
  })
  expect(wrong).toEqual([])
})

test('each key has an address of its own, but for five pairs that name one file', () => {
  const pairs = [
    ['activity_Pause', 'activity_judge_order_Pause'],
    ['activity_Pause_Hover', 'activity_judge_order_Pause_Hover'],
    ['activity_Pause_Pressed', 'activity_judge_order_Pause_Pressed'],
    ['activity_audio_right', 'activity_audio_right2'],
    ['piano_half', 'piano_halfNote'],
  ]
  for (const [one, other] of pairs)
    expect(sdkAssets[`orvu_images_${one}` as AssetKey]).toBe(sdkAssets[`orvu_images_${other}` as AssetKey])
  // Five pairs leave 1016 - 5 = 1011 different addresses.
  expect(new Set(Object.values(sdkAssets)).size).toBe(1016 - pairs.length)
})

test('the hash of a sound is the name of its file', () => {
  // This sound's file has no extension, so the hash alone completes the address.
  const { hash } = getAssetInfo('images_animation_audio_Applause')
  expect(sdkAssets.orvu_images_animation_audio_Applause).toBe(`/orvu-cloud_assets/${hash}`)
})
