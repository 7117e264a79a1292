/*
 * Compares what was sold, planned and collected, by month in one report and by product in the
 * other. Both turn the request into a selection, wait until the figures of its territories are
 * prepared, and only then read them. Sums and percentages are formed from unscaled amounts, and
 * the divider is applied when the answer is put together.
 */
import { dividerMapping } from '@/core/valueScale'
import type { PerformanceService } from '@/features/reports/contract'
import { figuresBy, matcher, percent, prepareFigures } from '../../company'
import { ok, type Handlers } from '../../server/handler'
import { monthlyCollections, monthlySales, scaleOf, selectionOf, seriesOf, totalOf } from './scope'

export const performance: Handlers<PerformanceService> = {
  'SalesPerformance/GetPerformance': {
    actor: null,
    async answer(request, context) {
      const selection = selectionOf(context, request)
      // The monthly figures below are read synchronously, so this has to be finished first.
      await prepareFigures(context.company, selection.territories)
      const scale = scaleOf(request.Divider)
      const sales = monthlySales(context.company, selection)
      const collections = monthlyCollections(context.company, selection)
      // Kept unscaled, as these totals serve the percentages as well as the scaled totals in the
      // answer.
      const sold = totalOf(sales, 'Actual_Sales')
      const planned = totalOf(sales, 'AOPB')
      const returned = totalOf(sales, 'Returns')
      const collected = totalOf(collections, 'Actual_Collections')
      const toCollect = totalOf(collections, 'Target_Collections')
      return ok({
        ...seriesOf(sales, scale, 'Actual_Sales', 'AOPB', 'Forecast', 'LFY_Actual_Sales'),
        Sales_Pct: percent(sold, planned),
        AOPB_Total: scale(planned),
        Actual_Sales_Total: scale(sold),
        Forecast_Total: scale(totalOf(sales, 'Forecast')),
        LFY_Actual_Sales_Total: scale(totalOf(sales, 'LFY_Actual_Sales')),

        ...seriesOf(collections, scale, 'Actual_Collections', 'Target_Collections', 'LFY_Actual_Collections'),
        Collections_Pct: percent(collected, toCollect),
        Target_Collections_Total: scale(toCollect),
        Actual_Collections_Total: scale(collected),

        ...seriesOf(sales, scale, 'Returns', 'Target_Returns', 'LFY_Returns'),
        Returns_Pct: percent(returned, sold),
        Returns_Total: scale(returned),
        Gross_Sales_Total: scale(sold),
      })
    },
  },

  'ProductPerformance/GetPerformance': {
    actor: null,
    async answer(request, context) {
      const { ProductCategory, Divider } = request
      // The client's "U" stands for every category, which the matcher knows as 'NA'.
      const inCategory = matcher(ProductCategory === 'U' ? 'NA' : ProductCategory)
      const selection = selectionOf(context, request)
      await prepareFigures(context.company, selection.territories)
      // Narrows the selection to the packs of the category. It has to be set before the two reads
      // below, so that the products and the months cover the same packs.
      selection.packs = ({ product }) => inCategory(product.category.code)

      // One entry for each product, with value and quantity side by side, so that both rankings
      // below come from a single pass.
      const products = [...figuresBy(context.company, selection, ({ product }) => product)].map(
        ([{ name }, { sales, aopb }]) => ({
          label: name,
          Sales_Value: sales.value,
          AOPB_Value: aopb.value,
          Sales_Qty: sales.quantity,
          AOPB_Qty: Math.round(aopb.quantity),
        }),
      )
      // toSorted returns a copy, so each ranking has its own order. A cheap product can lead by
      // quantity and still be far down by value.
      const byValue = products.toSorted((a, b) => b.Sales_Value - a.Sales_Value)
      const byQuantity = products.toSorted((a, b) => b.Sales_Qty - a.Sales_Qty)
      const scale = scaleOf(Divider)
      // Quantities aren't money and normally stay as they are, with a scale of 1. Only the divider
      // of the zone view has a counterpart for quantities, which is used instead.
      const quantityScale = scaleOf(Divider === dividerMapping.Zone.val ? dividerMapping.Zone.heatmapVal : 1)
      // Reads the same narrowed selection, so the months show the chosen category and not the
      // whole range.
      const months = monthlySales(context.company, selection)
      return ok({
        ...seriesOf(byValue, scale, 'Sales_Value', 'AOPB_Value'),
        ...seriesOf(byQuantity, quantityScale, 'Sales_Qty', 'AOPB_Qty'),
        ...seriesOf(months, scale, 'Actual_Sales', 'Forecast', 'AOPB', 'LFY_Actual_Sales'),
      })
    },
  },
}
