import { collection } from './collection'
import { customers } from './customers'

/** Every path for signed-in users. */
export const handlers = {
  ...collection,
  ...customers,
}
