import { serviceClient } from '@/core/service'
import type {
  AnnualIncentiveRequest,
  AnnualIncentiveService,
  Earning,
  MyEarningRequest,
  TeamEarningRequest,
} from './contract'

const { read } = serviceClient<AnnualIncentiveService>()

export const getLYDSOData = async (request: AnnualIncentiveRequest) =>
  (await read('AnnualIncentive/getLYDSOData', request, { DSO_Data: 'rows' })).Data

export async function getGoalList(request: AnnualIncentiveRequest) {
  const { Data } = await read('AnnualIncentive/getGoalList', request, {
    Slab_Information: { BRENVIK: 'rows?', PAD: 'rows?', DSO: 'rows?' },
  })
  return Data
}

const MONTHS = { Month: ['rows', { Product: 'rows?' }], MonthTotal: 'rows?' } as const
const EARNING = { MonthHierarchy: MONTHS, ProductVicePoint: 'rows?' } as const

export const getMyEarning = async (request: MyEarningRequest) =>
  (await read('AnnualIncentive/getMyEarning', request, EARNING)).Data

export async function getTeamEarningTotal(request: TeamEarningRequest): Promise<Earning> {
  const { MonthTotal, ...earning } = (await read('AnnualIncentive/getTeamEarningTotal', request, EARNING))
    .Data
  const { MonthHierarchy } = earning
  if (!MonthTotal || MonthHierarchy.MonthTotal.length) return earning
  return { ...earning, MonthHierarchy: { ...MonthHierarchy, MonthTotal } }
}

export const getTeamEarning = async (request: TeamEarningRequest) =>
  (await read('AnnualIncentive/getTeamEarning', request, ['rows', MONTHS])).Data

export const downloadFileMyEarning = async (request: MyEarningRequest) =>
  (await read('AnnualIncentive/downloadFileMyEarning', request, { URL: 'text' })).Data

export const downloadFileTeamEarning = async (request: TeamEarningRequest) =>
  (await read('AnnualIncentive/downloadFileTeamEarning', request, { URL: 'text' })).Data

const UNITS = ['', 'I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX']
const TENS = ['', 'X', 'XX', 'XXX', 'XL', 'L', 'LX', 'LXX', 'LXXX', 'XC']

/** The serial of a slab: position 0 is I. */
export const getRomanNumber = (position: number) =>
  `${TENS[Math.floor((position + 1) / 10)]}${UNITS[(position + 1) % 10]}`
