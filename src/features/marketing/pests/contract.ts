import type { DocumentRecord } from '@/core/documents'
import type { Optional, Read, ServiceReply } from '@/core/service'

export interface Findings {
  WEEDS: string
  INSECTS: string
  DISEASES: string
  SYMPTOMS: string
  FIELD1_SERIOUSNESS: string
  FIELD2_SERIOUSNESS: string
  FIELD3_SERIOUSNESS: string
  FIELD4_SERIOUSNESS: string
  FIELD5_SERIOUSNESS: string
}

export interface FieldPhotos {
  /** The first photo, as its one entry. */
  FIELD_PHOTOS: { FIELD_PHOTO: string }[]
  /** The second photo. */
  IMAGE1: string
  /** The third. */
  IMAGE2: string
}

export interface PestEntries extends Findings, FieldPhotos {
  isApp: boolean
  Territory_Code: string
  VILLAGE_ID: string
  CROP_ID: string
  LOCATION_X: string
  LOCATION_Y: string
}

export interface PestRow extends Optional<Findings> {
  PESTINFO_ID: string
  REPORT_DATE?: string | null
  VILLAGE_NAME: string
  TERRITORY_NAME?: string | null
  CROP_NAME?: string | null
}

export interface PestDetail extends PestRow, FieldPhotos {
  REPORTED_BY: string
}

export interface PestService {
  'PestAttackInfo/FilterPestAttackInfo': Read<
    { TERRITORY_CODE: string; VILLAGE_ID: string },
    { PestAttackInfo: PestRow[] }
  >
  'PestAttackInfo/GetPestAttackInfoDetails': Read<{ PESTINFO_ID: string }, PestDetail>
  'PestAttackInfo/AddNewPestAttackInfo': {
    kind: 'create'
    request: { PestAttackInfo: PestEntries; document: DocumentRecord }
    reply: ServiceReply<{ PESTINFO_ID: string }>
  }
}
