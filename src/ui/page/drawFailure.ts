import { onErrorCaptured, type InjectionKey, type Ref } from 'vue'

// Vue names the step in which an error arose by words in development, and by a number once built.
const DRAWING = /^(setup function|render function|component update)$|#runtime-(0|1|15)$/

/** Runs when something inside could not be drawn, which leaves it blank. `false` ends the error's way there. */
export function onDrawFailure(handle: (error: unknown) => false | void) {
  onErrorCaptured((error, _component, step) => (DRAWING.test(step) ? handle(error) : undefined))
}

/** Where a screen's frame leaves its title, for the frame that stands in for it. */
export const screenTitle: InjectionKey<Ref<string>> = Symbol('title')
