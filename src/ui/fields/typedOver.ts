/** The field that has just got the focus, until the next key or press. */
let entered: EventTarget | null

/**
 * For a field whose text is replaced rather than completed: it is selected when the field gets the focus, and the first
 * press leaves it so, also where the focus was there before. The second one sets the cursor.
 */
export const TYPED_OVER = {
  onFocus({ target }: FocusEvent) {
    ;(target as HTMLInputElement).select?.()
    entered = target
  },
  onKeydown() {
    entered = null
  },
  onMouseup(press: MouseEvent) {
    if (entered !== press.target) return
    entered = null
    const field = press.target as HTMLInputElement
    // He may have drawn over a part of it.
    if (field.selectionStart === field.selectionEnd) field.select()
    // The browser would set the cursor now.
    press.preventDefault()
  },
}
