/**
 * Keeps the press that is under way from doing its work; the next one counts again.
 * A field is checked as it loses the focus, which is in the middle of the press on the button that confirms it.
 */
export function holdBackPress() {
  const held = new AbortController()
  const options = { capture: true, signal: held.signal }
  const release = () => held.abort()

  function stop(event: Event) {
    release()
    const isAnswerToAlert = event.target instanceof Element && event.target.closest('.box')
    if (isAnswerToAlert) return
    event.preventDefault()
    event.stopPropagation()
  }
  addEventListener('click', stop, options)
  addEventListener('submit', stop, options)
  // A screen reader's press gives the focus first, and comes down at once after that.
  setTimeout(() => addEventListener('pointerdown', release, options))
  addEventListener('keydown', release, options)
}
