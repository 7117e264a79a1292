import type { ServiceReply } from '@/core/service'

/** One path of the organisation tree, so a parent recurs in every row beneath it. */
export interface LocationRow {
  Z_Id: string
  Z_Title: string
  S_Id: string
  S_Title: string
  R_Id: string
  R_Title: string
  T_Id: string
  T_Title: string
  MT_Id: string
  MT_Title: string
  D_Id: string
  D_Title: string
  /** Equal to `D_Id` for the depots of line "05". */
  D_Vessa_Id: string
}

export interface StateRow {
  S_Id: string
  S_Title: string
  /** The two digits with which a GSTIN issued in the state begins. */
  GST_S_Id: string
}

export interface ProductCategory {
  PC_Code: string
  PC_Name: string
}

export interface ProductGroup {
  PG_Code: string
  PG_Name: string
}

export interface Product {
  Product_Code: string
  Product_Name: string
}

export interface Sku {
  Material_Code: string
  Material_Name: string
}

export interface FilterService {
  'Filters/GetFilters': {
    kind: 'read'
    request: { Email: string }
    reply: ServiceReply<{ Location: LocationRow[]; AllState: StateRow[] }>
  }
  'Filters/GetProductCategory': {
    kind: 'read'
    request: { LOB: string }
    reply: ServiceReply<{ ProductCategoryCollection: ProductCategory[] }>
  }
  'Filters/GetProductGroup': {
    kind: 'read'
    request: { LOB: string }
    reply: ServiceReply<{ ProductGroupCollection: ProductGroup[] }>
  }
  'filters/GetProductByProductCategory': {
    kind: 'read'
    request: { PC_Code: string }
    reply: ServiceReply<{ Products: Product[] }>
  }
  'filters/GetProductMaterialByLOB_PG': {
    kind: 'read'
    request: { LOB: string; PC_Code: string }
    reply: ServiceReply<{ PM: Sku[] }>
  }
  'Filters/GetMaterialNameByProductCode': {
    kind: 'read'
    request: { Product_Code: string }
    reply: ServiceReply<{ PM: Sku[] }>
  }
}
