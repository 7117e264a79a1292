/**
 * An input with `data-typed-over` holds what is replaced rather than completed. Its text is selected when it gets the focus,
 * and the first press leaves it so, also where the focus was there before. The second one sets the cursor.
 */
export function selectTypedOver() {
  /** The field that has just got the focus, until the next key or press. */
  let entered: HTMLInputElement | undefined
  /** By the mouse. A touch leaves what is selected as it is, and the next one sets the cursor, without our help. */
  let isPressing = false

  /** From within a selection, also an earlier one, the mouse would carry the text away in place of selecting a part of it. */
  const unselect = () => entered?.setSelectionRange(0, 0)

  function enter({ target }: Event) {
    const isTypedOver = target instanceof HTMLInputElement && target.dataset.typedOver !== undefined
    entered = isTypedOver ? target : undefined
    if (isPressing) unselect()
    else entered?.select()
  }

  function press({ target, pointerType, button }: PointerEvent) {
    // The menu of the other button pastes over what is selected.
    isPressing = pointerType === 'mouse' && button === 0
    if (isPressing && target === entered) unselect()
  }

  function goOn() {
    isPressing = false
    entered = undefined
  }

  function release({ target }: Event) {
    const hasSelectedPart = entered?.selectionStart !== entered?.selectionEnd
    if (isPressing && target === entered && !hasSelectedPart) entered?.select()
    goOn()
  }

  addEventListener('focusin', enter)
  addEventListener('pointerdown', press, true)
  addEventListener('pointerup', release, true)
  addEventListener('keydown', goOn, true)
}
