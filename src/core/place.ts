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

/**
 * For as long as the user must stay, during a question or a sending. The router must not learn of a Back meanwhile: it
 * undoes a single step, so that the address would be another screen's. What it gives brings the address back.
 */
export function holdPlace(): () => Promise<void> {
  if (isHeld) return async () => {}
  isHeld = true
  const position = history.state?.position
  return async () => {
    for (let steps; (steps = position - history.state?.position);) {
      await new Promise<void>((resolve) => {
        arrive = resolve
        history.go(steps)
      })
    }
    isHeld = false
  }
}
