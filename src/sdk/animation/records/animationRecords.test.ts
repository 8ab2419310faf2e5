/*
 * Parses sparse animation records to pin down their defaults, and looks up transitions in the
 * catalogue in both directions.
 */
import { expect, test } from 'vitest'
import { testParsers } from '../../testing/testParsers'
import { slideTransitionList } from './animationCatalogue'
import { AnimationSaveInfoParser } from './AnimationSaveInfoParser'

test('an animation that says little plays once, without delay', () => {
  const { options } = testParsers()
  // In lower case, "click" is no known trigger and becomes undefined. The child of an unknown type
  // is dropped, and the text "2,3" is read as width 2 and height 3.
  const sparse = {
    Type: 'FadeIn',
    Id: 'a1',
    Trigger: 'click',
    Children: [{ Nobody: {} }],
    EndSize: '2,3',
    AnimationAudio: '',
  }
  const animation = AnimationSaveInfoParser.parse(sparse, options)
  expect(animation).toMatchObject({ number: 0, duration: 0, delay: 0, start: 1, end: 0, repeatBehavior: 1 })
  expect(animation).toMatchObject({
    trigger: undefined,
    children: [],
    endSize: { width: 2, height: 3 },
    animationAudio: '',
  })
  expect(AnimationSaveInfoParser.parse({ Start: '' }, options)!.start).toBe(0)
})

test('a transition is stored with its orientation', () => {
  const entryOf = (name: string) => slideTransitionList[0].find(({ key }) => key === name)!
  // Here the orientation is a number; for "Circle" it is the stored key itself.
  expect(entryOf('RandomizedLines')._getRealAnimationType!(1)).toBe('RandomizedLinesVertical')
  expect(entryOf('Circle')._getOrientationByRealAnimationType!('CircleOut')).toBe('CircleOut')
  expect(entryOf('Circle')._getOrientationByRealAnimationType!('Fade')).toBeUndefined()
})
