// The browser's own Back changes the address before anybody can be asked.
let isHeld = false
let arrive = () => {}

/** Call it before the router is made: a page calls its listeners in the order in which they came. */
export function guardPlace() {
  addEventListener('popstate', (event) => {
    if (!isHeld) return
    event.stopImmediatePropagation()
    arrive()
  })
}

/** Resolves once the browser has gone there, or anywhere else. */
const travel = (steps: number) =>
  new Promise<void>((resolve) => {
    arrive = resolve
    history.go(steps)
  })

/**
 * For as long as the user must stay, during a question or a sending. The router must not learn of a Back meanwhile: it
 * undoes a single step, so that the address would be another screen's. What it gives brings the address back.
 */
export function holdPlace(): () => Promise<void> {
  if (isHeld) return async () => {}
  isHeld = true
  const position = history.state?.position
  function stepsAway() {
    // The light pages have no router, and no positions.
    if (position === undefined) return 0
    // An address that is typed by hand meanwhile has none yet, and lies a step further.
    return history.state ? position - history.state.position || 0 : -1
  }
  return async () => {
    // The user may press Back on the way, too.
    while (stepsAway()) await travel(stepsAway())
    isHeld = false
  }
}
