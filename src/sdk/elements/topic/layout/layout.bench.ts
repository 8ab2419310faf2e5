/*
 * Measures how long building a whole layout takes for each type of map, next to a plain copy of
 * the same branches as the floor.
 */
import { test } from 'vitest'
import { medianMs, report } from '../../../../../tools/benchmark'
import { testKernel } from '../../../testing/testKernel'
import { buildTopicNode, topicCreator } from '../create/topicCreator'
import { MindType, type TopicNode } from '../records/topicRecords'
import { bushyBranches } from '../testing/nodeOf'
import { TopicModel } from '../TopicModel'
import { buildTopicLayout } from './buildTopicLayout'

/**
 * Gives every node, at all depths, the title of a newly built one.
 */
const written = (node: TopicNode): TopicNode => ({
  ...node,
  title: buildTopicNode().title,
  children: node.children.map(written),
})

/** Every layout needs nodes of its own. */
const copyNode = (node: TopicNode): TopicNode => ({ ...node, children: node.children.map(copyNode) })

for (const type of Object.values(MindType))
  test(`layout of a ${type} with 500 nodes`, async (context) => {
    testKernel()
    const children = bushyBranches(500).map(written)
    // Made once outside the measured function. Building a layout leaves the data alone, so every
    // run does the same work.
    const model = new TopicModel({ id: 'map', initData: { ...topicCreator(type), children } })
    const figure = await medianMs(100, () => buildTopicLayout(model))
    const floor = await medianMs(100, () => children.map(copyNode))
    report(context, { name: `layout of a ${type} with 500 nodes`, figure, floor, unit: 'ms' })
  })
