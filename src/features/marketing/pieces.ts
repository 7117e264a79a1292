// For the forms of another feature.
export { territoryField } from './places'
export { NO_PRODUCTS, useProductChain } from './products'
