import { reactive, watch } from 'vue'
import { holdEntries } from '@/core/entries'
import { handover } from '@/core/handover'
import { currentMatch } from '@/core/navigation'
import type { Route } from '@/core/route'
import type { Draft } from '@/core/service'

export interface CustomersCart {
  Customer_Code: string
  draft: Draft
}

/**
 * The cart of the order that is being made. The screens of its `flow` work on this one record, so that what is set on
 * one of them is there on the others. Who leaves them is asked first. The cart is then "emptied", or "kept" for his way
 * back to this order; whatever else he opens begins without it.
 */
export function cartInHand<Cart extends CustomersCart>(
  flow: readonly Route[],
  isFilled: (cart: Cart) => boolean,
  onceLeft: 'emptied' | 'kept',
) {
  const screens = flow.map(({ name }) => name)
  const held = handover<Cart>()

  holdEntries(
    { unfinished: "This order isn't submitted.", isFilled: () => !!held.value && isFilled(held.value) },
    screens,
  )
  watch(
    currentMatch,
    (match) => {
      if (match && screens.includes(match.name)) return
      if (onceLeft === 'kept') held.clear()
      else held.forget()
    },
    { flush: 'sync' },
  )

  return {
    /** Nothing while another customer's is in hand, so that a cart never shows under the wrong name. */
    of: (customer: string) => (held.value?.Customer_Code === customer ? held.value : undefined),
    start(cart: Cart) {
      const started = reactive(cart) as Cart
      held.set(started)
      return started
    },
    /** Once it is submitted: whoever comes back to one of its places finds an empty cart. */
    forget: (cart: Cart) => held.forget(cart),
  }
}
