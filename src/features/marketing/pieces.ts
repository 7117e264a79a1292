// For the forms of another feature.
export { mobileField, oneOf } from './entryFields'
export { contentOf, longText, shortText, type Slot } from './fieldForms'
export { territoryField } from './places'
export { NO_PRODUCTS, useProductChain } from './products'
