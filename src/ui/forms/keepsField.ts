/**
 * Enter in a field sends its form, and the library then gives the focus to the button. Whoever is refused, or looks up one
 * after another, goes on typing.
 */
export const vKeepsField = {
  mounted(form: HTMLFormElement) {
    /** Where Enter was pressed, until the next key or touch. */
    let entered: HTMLElement | undefined
    form.addEventListener('keydown', ({ key, target }) => {
      entered = key === 'Enter' ? (target as HTMLElement) : undefined
    })
    form.addEventListener('pointerdown', () => (entered = undefined))
    // Before the form's own handler, which may show a message that gives the focus back.
    form.addEventListener('submit', () => entered?.focus(), true)
  },
}
