/** Why an order may be rejected. The text is what travels. */
export const categories = [
  'Credit limit exceeded',
  'Overdue payments',
  'Stock not available',
  'Price or discount',
  'Duplicate order',
  'Cancelled by the customer',
  'Other',
]
