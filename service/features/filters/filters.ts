/*
 * Supplies the choices for the filters: locations, states, categories, groups, products and
 * materials. Most product lists go through productsOf, which starts from the user's own lines, so
 * a request can narrow them but not widen them. Groups and categories are derived from the
 * products found, so none is offered without a product.
 */
import type { FilterService } from '@/filters/contract'
import { locationRowsOf, matcher, type Material } from '../../company'
import { ok, type Context, type Handlers } from '../../server/handler'

/** The product selection lists this line's categories for everybody, whatever his own lines are. */
const COMMON_LOB = '01'

/** Each restriction is a comma list of codes or "NA", and the user's own lines are the widest that it gets. */
function productsOf({ company, user }: Context, { LOB, PC_Code }: { LOB?: string; PC_Code?: string }) {
  // Filters the user's lines rather than the requested ones, so a line that is not his yields
  // nothing instead of an error.
  const lobs = user.lobs.filter(matcher(LOB))
  const inCategory = matcher(PC_Code)
  return company.products.filter(({ lob, category }) => lobs.includes(lob) && inCategory(category.code))
}

function skusOf({ company }: Context, products: Material['product'][]) {
  // Products are compared by identity, so they must be the company's own objects, not copies.
  return [...company.materials.values()]
    .filter(({ product }) => products.includes(product))
    .map(({ code, name }) => ({ Material_Code: code, Material_Name: name }))
}

export const filters: Handlers<FilterService> = {
  'Filters/GetFilters': {
    actor: 'Email',
    answer: (_request, { company, user }) =>
      ok({
        Location: locationRowsOf(company, user),
        AllState: company.allStates.map(({ id, title, gstCode }) => ({
          S_Id: id,
          S_Title: title,
          GST_S_Id: gstCode,
        })),
      }),
  },

  'Filters/GetProductCategory': {
    actor: null,
    answer(request, context) {
      // The common line skips productsOf and with it both the user's lines and any PC_Code in the
      // request.
      const products =
        request.LOB === COMMON_LOB
          ? context.company.products.filter(({ lob }) => lob === COMMON_LOB)
          : productsOf(context, request)
      // The set removes repeated category objects and keeps the order in which the products first
      // name them.
      const categories = [...new Set(products.map(({ category }) => category))]
      return ok({
        ProductCategoryCollection: categories.map(({ code, name }) => ({ PC_Code: code, PC_Name: name })),
      })
    },
  },

  'Filters/GetProductGroup': {
    actor: null,
    answer(request, context) {
      const groups = [...new Set(productsOf(context, request).map(({ group }) => group))]
      return ok({
        ProductGroupCollection: groups.map(({ code, name }) => ({ PG_Code: code, PG_Name: name })),
      })
    },
  },

  'filters/GetProductByProductCategory': {
    actor: null,
    answer: (request, context) =>
      ok({
        Products: productsOf(context, request).map(({ code, name }) => ({
          Product_Code: code,
          Product_Name: name,
        })),
      }),
  },

  'filters/GetProductMaterialByLOB_PG': {
    actor: null,
    // An empty string becomes "NA" here, so a blank choice means no restriction.
    answer: ({ LOB, PC_Code }, context) =>
      ok({ PM: skusOf(context, productsOf(context, { LOB: LOB || 'NA', PC_Code: PC_Code || 'NA' })) }),
  },

  'Filters/GetMaterialNameByProductCode': {
    actor: null,
    answer({ Product_Code }, context) {
      // A code that is unknown or outside the user's lines gives an empty list, not a refusal.
      const products = productsOf(context, {}).filter(({ code }) => code === Product_Code)
      return ok({ PM: skusOf(context, products) })
    },
  },
}
