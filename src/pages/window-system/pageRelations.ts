/** Child pages are opened by the host page and share its process: each can reach the other's objects. */
export const isWindowOpenWindow = (page: Pick<Window, 'opener'> = window) => Boolean(page.opener)

export const isParentWindow = (page?: Pick<Window, 'opener'>) => !isWindowOpenWindow(page)

/** Windows get a thin border instead of a soft shadow. */
export const isShadowAdapter = () => window.mixWindow?.systemApi.platform === 'linux'
