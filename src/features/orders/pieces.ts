export { useOrderLists } from './salesOrder/orderLists'
