import { connectErrorClient } from '@sdk/kernel/monitor/errorClient'

/** Named when the page is built. Without an address nothing is reported. */
const dsn: string | undefined = import.meta.env.VITE_ERROR_REPORT_DSN

async function reportErrors() {
  const { init, addBreadcrumb, captureException } = await import('@sentry/browser')
  init({ dsn })
  connectErrorClient({
    addBreadcrumb: ({ category, message, data }) => addBreadcrumb({ category, message, data: { data }, level: 'log' }),
    captureException: (error, context) => void captureException(error, context),
  })
}

if (dsn) void reportErrors()
