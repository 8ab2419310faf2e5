/** Set on a page's window, it gives the browser the next key, whatever the key does there. */
export const letsKeyPass = '__shellLetsKeyPass'
