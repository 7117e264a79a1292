import { reactive, watch } from 'vue'
import { holdEntries } from '@/core/entries'
import { currentMatch } from '@/core/navigation'
import type { Route } from '@/core/route'
import type { Draft } from '@/core/service'

export interface CustomersCart {
  Customer_Code: string
  draft: Draft
}

/**
 * The cart of the order that is being made. The screens of its `flow` work on this one record, so that what is set on
 * one of them is there on the others. Who leaves them is asked first, and finds an empty cart when he comes again.
 */
export function cartInHand<Cart extends CustomersCart>(
  flow: readonly Route[],
  isFilled: (cart: Cart) => boolean,
) {
  const screens = flow.map(({ name }) => name)
  let held: Cart | undefined

  holdEntries(
    { unfinished: "This order isn't submitted.", isFilled: () => !!held && isFilled(held) },
    screens,
  )
  watch(
    currentMatch,
    (match) => {
      if (!match || !screens.includes(match.name)) held = undefined
    },
    { flush: 'sync' },
  )

  return {
    /** Nothing while another customer's is in hand, so that a cart never shows under the wrong name. */
    of: (customer: string) => (held?.Customer_Code === customer ? held : undefined),
    start(cart: Cart) {
      held = reactive(cart) as Cart
      return held
    },
  }
}
