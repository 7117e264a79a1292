import { showAlert } from '@/core/feedback'
import { serviceClient, type Draft } from '@/core/service'
import type { FarmerService, NewFarmer, UpdatedFarmer } from './contract'

const { read, write, create } = serviceClient<FarmerService>()

const FAILED = 'Process Fail'

export const findAll = async (Territory_Code: string) =>
  (await read('Farmer/SearchFarmer', { Territory_Code }, { Farmers: 'rows' })).Data.Farmers

export const findAllByVillageId = async (Village_Id: string) =>
  (await read('Farmer/GetFarmersByVillage', { Village_Id }, { Farmers: 'rows' })).Data.Farmers

export const findById = async (Farmer_Id: string) =>
  (await read('Farmer/GetFarmerDetail', { Farmer_Id }, { CropsDetail: 'rows?' })).Data

/** Code 301 has stored him too. */
export const createFarmer = (request: { NewFarmer: NewFarmer }, draft: Draft) =>
  create('Farmer/AddNewFarmer', request, draft, { accept: [301], onRefusal: () => showAlert(FAILED) })

export const UpdateFarmer = (request: { FarmerDetail: UpdatedFarmer }) =>
  write('Farmer/UpdateFarmer', request, {
    onRefusal: ({ Code }) =>
      showAlert(Code === 301 ? 'Farmer head of the family with mobile number is already exist' : FAILED),
  })
