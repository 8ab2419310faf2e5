import { isPlainObject, mapValues } from 'lodash-es'
import { setTimeout as wait } from 'node:timers/promises'
import type { PlannedAnswer } from './control'

const cutJson = '{"code":"000000","message":"success","data":{"total":12,"list":[{"name":"三年'
const signInPage = '<!doctype html><html><title>Wi-Fi</title><h1>请先登录网络</h1></html>'

/** What can be wrong with a program: it gives every request the same bad answer. */
const badAnswers = {
  /** Gone: lines break and nobody gets a new one. */
  dead: { drop: true },
  /** The page that a hotel or a proxy puts in place of an answer. */
  html: { text: signInPage },
  null: { text: 'null' },
  list: { text: '[]' },
  cut: { text: cutJson },
  /** A proper answer without anything in it. */
  empty: { data: null },
} satisfies Record<string, PlannedAnswer>

const otherTroubles = [
  /** Requests wait. They get their real answers once the program is well again. */
  'hang',
  /** Real answers come late, and not in the order of their requests. */
  'slow',
  /** Every tenth request is turned away, as too many ask at once. */
  'busy',
  /** Each request is refused once, and answered when it comes again. */
  'refuse',
  /** Each request stays without an answer once. */
  'silent',
  /** Real answers, but each of their lists has a gap. */
  'gaps',
] as const

export type TroubleKind = keyof typeof badAnswers | (typeof otherTroubles)[number]

export const troubleKinds: readonly string[] = [...Object.keys(badAnswers), ...otherTroubles]

export const isTrouble = (name: string): name is TroubleKind => troubleKinds.includes(name)

const busyAnswer: PlannedAnswer = { status: 503, text: 'busy' }
const refusal: PlannedAnswer = { code: '999999', message: '服务繁忙，请稍后再试' }
const delaysMs = [300, 150, 450, 200, 400]

function withGaps(value: unknown): unknown {
  if (Array.isArray(value)) return [null, ...value.map(withGaps)]
  return isPlainObject(value) ? mapValues(value as object, withGaps) : value
}

/** What is wrong with a running program at the moment. */
export class Trouble {
  private kind?: TroubleKind
  private only = /(?:)/
  private end?: NodeJS.Timeout
  private waiting: (() => void)[] = []
  private requests = 0
  /** Endpoints that have had what comes only once. */
  private readonly met = new Set<string>()

  /** Without a kind all is well again. `only` limits it to endpoints that fit, `seconds` says when it ends by itself. */
  set(kind?: TroubleKind, { only = '', seconds = 0 } = {}) {
    clearTimeout(this.end)
    this.kind = kind
    this.only = new RegExp(only)
    this.met.clear()
    if (kind && seconds) this.end = setTimeout(() => this.set(), seconds * 1000).unref()
    for (const goOn of this.waiting.splice(0)) goOn()
  }

  at(endpoint: string) {
    return this.kind && this.only.test(endpoint) ? this.kind : undefined
  }

  /** Waits while the endpoint hangs, then gives the bad answer if there is one. */
  async meet(endpoint: string): Promise<PlannedAnswer | undefined> {
    while (this.at(endpoint) === 'hang') await new Promise<void>((goOn) => this.waiting.push(goOn))
    const kind = this.at(endpoint)
    if (!kind || kind === 'hang' || kind === 'gaps') return undefined
    this.requests++
    if (kind === 'slow') return void (await wait(delaysMs[this.requests % delaysMs.length]))
    if (kind === 'busy') return this.requests % 10 === 0 ? busyAnswer : undefined
    if (kind === 'refuse' || kind === 'silent') {
      if (this.met.has(endpoint)) return undefined
      this.met.add(endpoint)
      return kind === 'refuse' ? refusal : new Promise(() => {})
    }
    return badAnswers[kind]
  }

  /** What arrives of a real answer. */
  spoil(endpoint: string, answer: unknown) {
    return this.at(endpoint) === 'gaps' ? withGaps(answer) : answer
  }
}
