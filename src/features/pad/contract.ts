import type { FinancialYear } from '@/core/dates'
import type { Attachment } from '@/core/files'
import type { Figure } from '@/core/money'
import type { Optional, Read, ServiceReply } from '@/core/service'

/** Calendar month numbers within the year. A record counts when its date lies in both periods. */
export interface PadPeriods {
  From: number | string
  To: number | string
  Pad_From: number | string
  Pad_To: number | string
  Selected_Financial_Year: FinancialYear
}

/** What the dashboard and the history ask for. Each choice is a comma-joined list, or "NA" for no restriction. */
export interface PadQuery extends PadPeriods {
  Employee_Code: string
  LOB: string
  Zone_Code: string
  State_Code: string
  Region_Code: string
  Territory_Code: string
  Product_Category: string
  Product: string
  Crop: string
  Initiative_Name: string
}

export interface Initiative {
  Initiative_Name: string
}

/** Acres and percentages: in the query's periods, and overall for its whole year. */
export interface InitiativeFigures extends Initiative {
  Actual: Figure
  Target: Figure
  Coverage: Figure
  Overall_Actual: Figure
  Overall_Target: Figure
  Overall_Coverage: Figure
  isCreateVisible: boolean
}

export interface PendingRecord extends Initiative {
  Request_Code: string
  Territory_Code: string
  /** The territory's name. */
  title: string
  Date_Of_PAD?: string | null
  Crop?: string | null
  Product_Code?: string | null
  Farmer_Count?: Figure | null
  Total_Acres?: Figure | null
}

export interface HistoryRecord extends Initiative {
  Request_Code: string
  Location_Code: string
  Location_Name: string
  Date_Of_PAD: string
  Crop: string
  Product_Code: string
  Farmer_Count: Figure
  Total_Acres: Figure
  Status: string
  Created_By: string
}

/** Products and crops go by name: key and text are the same. */
export interface PadProduct {
  Product_Code: string
  Product_Name: string
}

export interface PadCrop {
  CROP_ID: string
  CROP_NAME: string
}

/** What a record is made for. */
export interface RecordSubject extends Initiative {
  Territory_Code: string
  Territory_Name: string
}

export interface RecordRequest extends RecordSubject {
  /** "NA" for a new record. */
  Request_Code: string
}

export interface Farmer {
  Farmer_Name: string
  Farmer_Mobile: string
  Acres_Covered: string
}

export interface PadImage {
  Image_Name: string
  /** The content as base64, or the address of a file that the service holds. */
  Image_Path: string
}

/** Whether count and acres are typed, or follow the farmer rows. */
export type EntryMode = 'QUICK' | 'KEY_IN'

/** What the user enters. */
export interface PadEntry {
  Date_Of_PAD: string
  CROP_ID: string
  Product_Code: string
  Entry_Mode: EntryMode
  Farmer_Count: string
  Total_Acres: string
  Farmer_Information: Farmer[]
  Image: PadImage[]
}

export interface PadPeriod {
  Start_Period: string
  End_Period: string
}

/** A new record's entries are empty or absent. */
export interface PageRecord extends PadPeriod, Optional<PadEntry>, Optional<RecordSubject> {
  Crop: PadCrop[]
  Product: PadProduct[]
  Farmer_Information: Farmer[]
  Image: PadImage[]
  Status?: 'Pending' | 'Submitted' | null
  Created_By?: string | null
}

export interface SaveRequest extends RecordRequest, PadEntry {
  Employee_Code: string
  /** "Submit" makes the record final. */
  Type: 'Save' | 'Submit'
  /** Empty unless the record waits on the device. */
  Temp_Request_Code: string
  ExcelFile: Attachment
}

export interface DuplicateMark {
  Mobile_No: string
  /** How many submitted records name the mobile. */
  Duplicate: Figure
}

/** Comma-joined lists, or "NA". */
export interface TargetScope extends Initiative {
  Territory_Code: string
}

export interface PadService {
  'PAD/GetInitiativeList': Read<{ Territory_Code: string }, { Initiative_List: Initiative[] }>
  'PAD/GetProductList': Read<TargetScope & { Crop: string }, { Product: PadProduct[] }>
  'PAD/GetCropList': Read<TargetScope & { Product_Code: string }, { Crop: PadCrop[] }>
  'PAD/GetTerritoryList': Read<
    Initiative & { Region_Code: string },
    { Territory_List: { Territory_Code: string }[] }
  >

  'PAD/GetFarmerCropProductDetails': Read<RecordRequest, PageRecord>
  'PAD/SaveSubmitPADData': {
    kind: 'create'
    request: SaveRequest
    reply: ServiceReply<{ Request_Code: string }>
  }
  'PAD/DeletePADData': {
    kind: 'write'
    request: { Type: 'Delete'; Request_Code: string }
    reply: ServiceReply
  }

  'PAD/GetPADFarmersExcelFile_Format': Read<object, { URL: string }>
  'PAD/Populate_FarmerExcel': Read<
    { ExcelFile: Attachment & { Requester: string } },
    { Farmer_Information: Record<keyof Farmer, Figure | null>[] }
  >
  'PAD/GetFarmerDuplicateCount': Read<
    { DuplicateList: (DuplicateMark & { SerialNo: number })[] },
    DuplicateMark[]
  >

  'PAD/GetPADDashboardData': Read<PadQuery, { PadData: InitiativeFigures[] }>
  'PAd/GetPADPendingList': Read<PadQuery, { PendingList: PendingRecord[] }>
  'PAd/GetPADHistroyList': Read<PadQuery, { HistoryList: HistoryRecord[] }>
  'PAD/GetPADHistroyFile': Read<PadQuery & { Employee_Email: string }, { URL: string }>
}
