import { serviceClient, type Draft } from '@/core/service'
import { emptyDocument } from '@/core/documents'
import type { PestEntries, PestService } from './contract'

const { read, create } = serviceClient<PestService>()

export async function findAll(TERRITORY_CODE: string, VILLAGE_ID: string) {
  const request = { TERRITORY_CODE, VILLAGE_ID }
  return (await read('PestAttackInfo/FilterPestAttackInfo', request, { PestAttackInfo: 'rows' })).Data
    .PestAttackInfo
}

export const GetPestAttackInfoID = async (PESTINFO_ID: string) =>
  (await read('PestAttackInfo/GetPestAttackInfoDetails', { PESTINFO_ID }, { FIELD_PHOTOS: 'rows?' })).Data

export const createPestAttack = (PestAttackInfo: PestEntries, draft: Draft) =>
  create('PestAttackInfo/AddNewPestAttackInfo', { PestAttackInfo, document: emptyDocument() }, draft)
