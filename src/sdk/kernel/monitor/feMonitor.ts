/**
 * Turns errors, events and numeric values into flat records and hands them to the monitor that the
 * page may have put on the global object. The public push methods check their input and pass on a
 * function that builds the record. The private push runs it inside its try, so a failure to build
 * or to deliver ends there. The monitor is looked up at the moment of use, so the page may install
 * it late.
 */
interface MonitorRecord {
  class: 'known_error' | 'known_event' | 'known_value'
  category3: string
  category5?: unknown
  value?: unknown
  version_value?: unknown
  description?: string
}

/** What the embedding page provides as `window.feMonitor`. It may be missing. */
interface PageMonitor {
  push(record: Partial<MonitorRecord>): void
  init(args: unknown): void
}

export interface MonitoredError {
  module: string
  method?: string
  code?: unknown
  detail?: unknown
}

export interface MonitoredEvent {
  event: string
  param?: unknown
  summary?: unknown
  value?: unknown
  description?: unknown
  version_value?: unknown
}

export interface MonitoredValue {
  event: string
  value: unknown
  param?: unknown
  description?: unknown
  version_value?: unknown
}

function pageMonitor() {
  return (globalThis as { feMonitor?: PageMonitor }).feMonitor
}

function textOf(value: unknown): string | undefined {
  // Undefined stays undefined, so that push can leave the field out; strings go as they are,
  // without quotes.
  return value === undefined || typeof value === 'string' ? value : JSON.stringify(value)
}

function describe(detail: unknown): string {
  // An Error goes by its stack, because JSON.stringify would make {} of a plain one.
  return (detail instanceof Error ? detail.stack : textOf(detail)) ?? ''
}

/** Reports to the page's monitor. What goes wrong there must not disturb the one who reports. */
export class FeMonitor {
  /** The copy handed out to hosts marks its records with a version. */
  constructor(private hasVersion = false) {}

  isListening() {
    return Boolean(pageMonitor())
  }

  pushError({ module, method, code, detail }: MonitoredError) {
    if (!module) return
    // The code of the detail is only a fallback: code 3 with a detail of code 7 gives 3, and
    // without a code it gives 7.
    const detailCode = typeof detail === 'object' && detail !== null ? (detail as { code?: unknown }).code : undefined
    this.push(() => ({
      class: 'known_error',
      category3: method ? `${module}##${method}` : module,
      category5: code ?? detailCode,
      description: describe(detail),
    }))
  }

  pushEvent({ event, param, summary, value, description, version_value }: MonitoredEvent) {
    if (!event) return
    this.push(() => ({
      class: 'known_event',
      category3: event,
      category5: textOf(param),
      value,
      summary: textOf(summary),
      description: describe(description),
      ...this.version(version_value),
    }))
  }

  pushValue({ event, value, param, description, version_value }: MonitoredValue) {
    // A value of '12' is dropped silently, while 0 passes.
    if (!event || typeof value !== 'number') return
    this.push(() => ({
      class: 'known_value',
      category3: event,
      category5: textOf(param),
      value,
      description: textOf(description) ?? '',
      ...this.version(version_value),
    }))
  }

  initArgs(args: unknown) {
    try {
      pageMonitor()?.init(args)
    } catch {
      // The monitor belongs to the page; without it everything else works the same.
    }
  }

  private version(value: unknown) {
    return this.hasVersion ? { version_value: value ?? 0 } : {}
  }

  private push(build: () => MonitorRecord & { summary?: string }) {
    try {
      // Null, 0 and '' stay in the record; only undefined fields go.
      const record = Object.entries(build()).filter(([, value]) => value !== undefined)
      pageMonitor()?.push(Object.fromEntries(record))
    } catch {
      // As above.
    }
  }
}

export const feMonitor = new FeMonitor()
