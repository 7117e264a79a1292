// For a list of customers in another feature.
export { default as CustomerRow } from './CustomerRow.vue'
export { CUSTOMER_ROW_HEIGHT, hasCodeOrName } from './listing'
export { default as NoCustomers } from './NoCustomers.vue'
