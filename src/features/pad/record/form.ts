import { nextTick, reactive } from 'vue'
import { compareEntries } from '@/core/entries'
import { showAlert } from '@/core/feedback'
import type { Attachment } from '@/core/files'
import { useLoader } from '@/core/loader'
import { Draft } from '@/core/service'
import { userData } from '@/core/user'
import { choicesOf, type Choice } from '@/ui/fields/choice'
import { useMarks } from '@/ui/forms/marks'
import type { EntryMode, PadCrop, PadEntry, PadProduct, RecordRequest, SaveRequest } from '../contract'
import { MOST_ATTACHMENTS, OTHER_CROP, TOO_MANY_ATTACHMENTS, isTempCode } from '../keys'
import * as PADDao from '../PADDao'
import { farmerOf, isComplete, isEmpty, rowOf, totalsOf, type FarmerRow } from './farmers'
import { dateFault, entryChecks } from './rules'

const PLEASE_SELECT: Choice = { key: '', text: 'Please Select..' }

const productChoices = (products: PadProduct[]) => [
  PLEASE_SELECT,
  ...choicesOf(products, 'Product_Code', 'Product_Name'),
]

const cropChoices = (crops: PadCrop[]) => [
  PLEASE_SELECT,
  ...choicesOf(crops, 'CROP_ID', 'CROP_NAME'),
  { key: OTHER_CROP, text: OTHER_CROP },
]

const keptAmong = (choices: Choice[], chosen: string) =>
  choices.some(({ key }) => key === chosen) ? chosen : ''

const withoutHead = (content: string) => content.replace(/^data:[^,]*;base64,/, '')

/** What the screen and its farmer dialog share. */
export interface FarmerList {
  rows: FarmerRow[]
  /** The sheet that the rows came from. */
  ExcelFile: Attachment
}

/** One opening of a record, with all that is entered into it. */
export function createRecordForm(asked: RecordRequest, page: PADDao.OpenedRecord) {
  // An address that was typed, or an old link, comes with the subject of whatever record was open before.
  const request = {
    ...asked,
    Territory_Code: page.Territory_Code ?? asked.Territory_Code,
    Territory_Name: page.Territory_Name ?? asked.Territory_Name,
    Initiative_Name: page.Initiative_Name ?? asked.Initiative_Name,
  }
  const { Territory_Code, Initiative_Name } = request
  const draft = new Draft()
  const fields = useMarks()
  let lastSent = ''

  const entry = reactive({
    Date_Of_PAD: page.Date_Of_PAD ?? '',
    CROP_ID: String(page.CROP_ID ?? ''),
    Product_Code: String(page.Product_Code ?? ''),
    Entry_Mode: page.Entry_Mode ?? 'QUICK',
    Farmer_Count: String(page.Farmer_Count ?? ''),
    Total_Acres: String(page.Total_Acres ?? ''),
  })
  const farmers: FarmerList = reactive({
    rows: page.Farmer_Information.map(rowOf),
    ExcelFile: page.ExcelFile ?? { Attachment: '', Extension: '' },
  })
  const lists = reactive({
    crops: cropChoices(page.Crop),
    products: productChoices(page.Product),
    attachments: page.Image.filter(({ Image_Path }) => Image_Path).map(
      ({ Image_Name, Image_Path }): Attachment => ({
        Attachment: withoutHead(Image_Path),
        Extension: Image_Name,
      }),
    ),
  })

  const entries = compareEntries(() => {
    const { Entry_Mode: _, ...entered } = entry
    const named = farmers.rows.filter((row) => !isEmpty(row)).map(farmerOf)
    // Their length tells files of one name apart, without a copy of several megabytes.
    const files = lists.attachments.map(({ Extension, Attachment }) => [Extension, Attachment.length])
    return { entered, named, files }
  })

  async function handleDateChange(date: string) {
    entry.Date_Of_PAD = date
    const fault = date && dateFault(date, page)
    if (!fault) return
    void showAlert(fault)
    // An input is emptied only if it has been told of the value that it shows.
    await nextTick()
    entry.Date_Of_PAD = ''
  }

  const productsOfCrop = useLoader(PADDao.getProductList)
  const cropsOfProduct = useLoader(PADDao.getCropList)

  async function cropChange(Crop: string) {
    entry.CROP_ID = Crop
    lists.products = productChoices(await productsOfCrop.load({ Territory_Code, Initiative_Name, Crop }))
    entry.Product_Code = keptAmong(lists.products, entry.Product_Code)
  }

  async function productChange(Product_Code: string) {
    entry.Product_Code = Product_Code
    lists.crops = cropChoices(await cropsOfProduct.load({ Territory_Code, Initiative_Name, Product_Code }))
    entry.CROP_ID = keptAmong(lists.crops, entry.CROP_ID)
  }

  /** In key-in mode count and acres follow the rows. */
  function followRows() {
    if (entry.Entry_Mode === 'KEY_IN') Object.assign(entry, totalsOf(farmers.rows))
  }

  function setMode(mode: EntryMode) {
    entry.Entry_Mode = mode
    followRows()
  }

  function setAttachments(files: Attachment[]) {
    if (files.length > Math.max(MOST_ATTACHMENTS, lists.attachments.length))
      void showAlert(TOO_MANY_ATTACHMENTS)
    else lists.attachments = files
  }

  function requestOf(Type: SaveRequest['Type'], entered: PadEntry): SaveRequest {
    return {
      ...request,
      ...entered,
      Employee_Code: userData.value.Employee_Code,
      Type,
      // A waiting update goes on being one.
      Request_Code: page.Request_Code,
      Temp_Request_Code: isTempCode(request.Request_Code) ? request.Request_Code : '',
      Farmer_Information: farmers.rows.filter(isComplete).map(farmerOf),
      ExcelFile: farmers.ExcelFile,
    }
  }

  /** Resolves with nothing when the entries were objected to. */
  async function save(Type: SaveRequest['Type']) {
    followRows()
    const Image = lists.attachments.map((file) => ({
      Image_Name: file.Extension,
      Image_Path: file.Attachment,
    }))
    const entered = { ...entry, Farmer_Information: farmers.rows, Image }
    if (!(await fields.passes(entryChecks(Type), () => entered))) return

    const record = requestOf(Type, entered)
    if (page.Request_Code !== 'NA') {
      // An update makes no second record, so a changed one may count as new.
      const sent = JSON.stringify(record)
      if (sent !== lastSent) draft.reset()
      lastSent = sent
    }
    return PADDao.SaveInitiative(record, draft)
  }

  return {
    request,
    page,
    entry,
    farmers,
    lists,
    entries,
    fields,
    handleDateChange,
    cropChange,
    productChange,
    followRows,
    setMode,
    setAttachments,
    save,
  }
}

export type RecordForm = ReturnType<typeof createRecordForm>
