import { emptyDocument } from '@/core/documents'
import { serviceClient, type Draft } from '@/core/service'
import type {
  AddBrand,
  BrandDetail,
  BrandRecord,
  CompanyScope,
  CompetitorService,
  NewCompany,
} from './brands/contract'

const { read, write, create } = serviceClient<CompetitorService>()

/** The codes may be those of marketing or of sales territories. */
export const findAll = async (Territory_Code: string) =>
  (await read('Competitor/SearchBrand', { Territory_Code }, { Brands: 'rows' })).Data.Brands

export const GetCompanyByRegion = async (scope: CompanyScope) =>
  (await read('Competitor/GetCompanyByRegion', scope, { AllCompany: 'rows' })).Data.AllCompany

export const addCompany = (company: NewCompany, draft: Draft) =>
  create('Competitor/AddCompany', company, draft)

export const GetBrandByCompany = async (scope: { Territory_Code: string }, Company_Id: string) =>
  (await read('Competitor/GetBrandByCompany', { ...scope, Company_Id }, 'rows')).Data

export const GetBrandByID = async (Brand_Id: string) =>
  (await read('Competitor/GetBrandByID', { Brand_Id }, { CompBrandDetails: 'rows?' })).Data

export const CreateCompititor = (AddBrand: AddBrand, draft: Draft) =>
  create('Competitor/AddBrand', { AddBrand, document: emptyDocument() }, draft)

export const UpdateBrandDetail = (BrandDetail: BrandDetail) =>
  write('Competitor/UpdateBrandDetail', { BrandDetail })

export const AddDetailByBrand = (record: BrandRecord) => write('Competitor/AddDetailByBrand', record)
