/*
 * Searches, shows and stores reports of pests found in the fields. A request is split into what
 * locates the report, its photos and the findings, which are kept as one group and spread back
 * into each answer. Unlike meetings, reports are not compared with earlier ones, so sending the
 * same one twice stores two.
 */
import type { PestRow, PestService } from '@/features/marketing/pests/contract'
import { pestsOf, worstOf } from '@/features/marketing/pests/rules'
import { dateText, matcher } from '../../../company'
import { ok, refuse, type Handlers } from '../../../server/handler'
import { placesIn } from '../scope'
import { cropNamed, reportedFrom } from './entries'
import { latestIn, ownRecord, type PestReport } from './records'
import { pestReportsOf } from './seeds'

/**
 * The findings come first so that the members set here win over any of the same name that was sent
 * along with them.
 */
const rowOf = ({ id, day, village, place, crop, findings }: PestReport): PestRow => ({
  ...findings,
  PESTINFO_ID: id,
  REPORT_DATE: dateText(day),
  VILLAGE_NAME: village.name,
  TERRITORY_NAME: place.title,
  CROP_NAME: crop.name,
})

export const pests: Handlers<PestService> = {
  'PestAttackInfo/FilterPestAttackInfo': {
    actor: null,
    answer({ TERRITORY_CODE, VILLAGE_ID }, context) {
      const isWanted = matcher(VILLAGE_ID)
      const found = latestIn(pestReportsOf(context.company), placesIn(context, TERRITORY_CODE))
      return ok({ PestAttackInfo: found.filter(({ village }) => isWanted(village.id)).map(rowOf) })
    },
  },

  'PestAttackInfo/GetPestAttackInfoDetails': {
    actor: null,
    answer({ PESTINFO_ID }, context) {
      const report = ownRecord(context, pestReportsOf(context.company), PESTINFO_ID)
      return ok({ ...rowOf(report), ...report.photos, REPORTED_BY: report.author.name })
    },
  },

  'PestAttackInfo/AddNewPestAttackInfo': {
    actor: null,
    nested: { PestAttackInfo: { FIELD_PHOTOS: [{}] }, document: {} },
    created: ({ Data }) => `Pest report ${Data.PESTINFO_ID}`,
    answer({ PestAttackInfo }, context) {
      // Whatever is not named here ends up in the findings and is stored with them, so a new
      // member of the request that is not a finding must be taken out here.
      const {
        Territory_Code,
        VILLAGE_ID,
        CROP_ID,
        FIELD_PHOTOS = [],
        IMAGE1,
        IMAGE2,
        ...findings
      } = PestAttackInfo
      const from = reportedFrom(context, Territory_Code, VILLAGE_ID)
      // Both halves are needed: a pest without a seriousness is refused, and so is a seriousness
      // without a pest.
      if (!pestsOf(findings).length || !worstOf(findings))
        refuse('Please say what was seen, and how serious it is.')
      // The day is the company's today and is not read from the request, so a report cannot be
      // dated back or ahead.
      const { id } = pestReportsOf(context.company).add({
        ...from,
        day: context.company.today,
        crop: cropNamed(context, CROP_ID),
        findings,
        photos: { FIELD_PHOTOS, IMAGE1, IMAGE2 },
      })
      return ok({ PESTINFO_ID: id })
    },
  },
}
