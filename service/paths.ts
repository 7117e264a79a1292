import { collection } from './collection'
import { customers } from './customers'
import { offline } from './offline'
import { filters } from './filters'
import { support } from './support'

/** Every path for signed-in users. */
export const handlers = {
  ...collection,
  ...customers,
  ...offline,
  ...filters,
  ...support,
}
