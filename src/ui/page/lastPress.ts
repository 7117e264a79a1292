let press: PointerEvent | undefined

addEventListener('pointerdown', (event) => (press = event), true)
addEventListener('keydown', () => (press = undefined), true)

/** Where the user has pressed last; nothing if he has used the keyboard since. */
export const lastPress = () => press
