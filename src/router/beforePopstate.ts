let callback: ((event: PopStateEvent) => void) | undefined

// Added before the router's own listener: Chromium calls listeners of the window in this order, even capturing ones.
window.addEventListener('popstate', event => callback?.(event), { capture: true })

/** Calls `listener` before the router learns that the browser has gone back or forward. It can stop the event. */
export const beforePopstate = (listener: typeof callback) => void (callback = listener)
