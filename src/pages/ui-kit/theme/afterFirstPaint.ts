/** Runs once this page has shown something; never in a page that stays hidden. */
export function afterFirstPaint(action: () => void) {
  const observer = new PerformanceObserver((entries) => {
    if (entries.getEntriesByName('first-contentful-paint').length === 0) return
    observer.disconnect()
    action()
  })
  observer.observe({ type: 'paint', buffered: true })
}
