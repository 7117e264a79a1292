import { showAlert } from '@/core/feedback'
import { serviceClient, type Draft, type ServiceReply } from '@/core/service'
import type { NewVillage, UpdatedCropRow, VillageDetail, VillageService } from './contract'

const { read, write, create } = serviceClient<VillageService>()

/** Each argument is a list of codes, or "NA" for no restriction. */
export const findAll = async (Territory: string, Region = 'NA', State = 'NA', Zone = 'NA') =>
  (await read('Village/SearchVillage', { Territory, Region, State, Zone }, { Village: 'rows' })).Data.Village

export async function findById(Village_Id: string) {
  const { Data } = await read(
    'Village/GetVillageDetail',
    { Village_Id },
    { VillageDetail: { VillageKharifCrops: 'rows?', VillageRabiCrops: 'rows?' } },
  )
  return Data.VillageDetail
}

const REFUSALS: Record<number, string> = { 301: 'Village Name Entered Already Exists', 500: 'Process Fail' }
const onRefusal = ({ Code }: ServiceReply) => showAlert(REFUSALS[Code] ?? 'error on page')

export const createNewVillage = (request: { NewVillage: NewVillage }, draft: Draft) =>
  create('Village/AddNewVillage', request, draft, { onRefusal })

export const UpdateVillage = (request: { VillageDetail: VillageDetail<UpdatedCropRow> }) =>
  write('Village/UpdateVillage', request, { onRefusal })

export const getInfoSource = async () =>
  (await read('Village/GetInfoSource', {}, { InfoSrc: 'rows' })).Data.InfoSrc
