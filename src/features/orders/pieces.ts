export { useOrderLists } from './second/orderLists'
