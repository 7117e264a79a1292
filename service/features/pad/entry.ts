// One record: opening, saving and deleting it.
import { ArrayToCommaSep } from '@/core/lists'
import type { PadImage, PageRecord, RecordRequest, SaveRequest } from '@/features/pad/contract'
import { MOST_ATTACHMENTS, OTHER_CROP, TOO_MANY_ATTACHMENTS, isAddress } from '@/features/pad/keys'
import { farmerOf, faultBeforeSaving, isComplete, rowOf, totalsOf } from '@/features/pad/record/farmers'
import { dateText, type PadTarget, type Territory } from '../../company'
import { dayOfText } from '../../server/dates'
import { forbid, notFound, refuse, type Context, type Received } from '../../server/handler'
import { storeFile } from '../../server/storedFiles'
import { offeredCropsOf, productsOf } from './lists'
import { cropsOf, nextPadCode, padRecordsOf, periodOf, yearOfDay, type PadRecord } from './records'

type Saving = Received<SaveRequest>
/**
 * What a stored record and a new request both supply, so that targets are looked up the same way
 * for either.
 */
type Subject = Pick<PadRecord, 'territory' | 'initiative'>

export const statusOf = ({ isSubmitted }: PadRecord) => (isSubmitted ? 'Submitted' : 'Pending')

function subjectOf({ company, user }: Context, request: RecordRequest): Subject {
  const territory = company.territories.get(request.Territory_Code)
  // An unknown territory and someone else's get the same refusal.
  if (!territory || !user.territories.has(territory.id)) refuse('This territory is not yours.')
  return { territory, initiative: request.Initiative_Name }
}

/**
 * The return type promises at least one target, which lets callers take the first without a check.
 */
function targetsOf({ company }: Context, { territory, initiative }: Subject): [PadTarget, ...PadTarget[]] {
  const [first, ...others] = company.padTargets.filter(
    (target) => target.territory === territory && target.initiative === initiative,
  )
  return first ? [first, ...others] : refuse(`${territory.title} has no target for ${initiative}.`)
}

/**
 * Reading goes by territory, so colleagues who share one can open each other's records. Changing a
 * record goes by author.
 */
function visibleRecord({ company, user }: Context, code: string) {
  const record = padRecordsOf(company).get(code) ?? notFound()
  return user.territories.has(record.territory.id) ? record : forbid()
}

/** Refused with a reason, which also settles a device's row that had no answer before. */
function changeableRecord({ company, user }: Context, code: string) {
  const record = padRecordsOf(company).get(code) ?? refuse('The record no longer exists.')
  if (record.author !== user) refuse('Only its author can change a record.')
  if (record.isSubmitted) refuse('The record has been submitted and can no longer be changed.')
  if (yearOfDay(company, record.day) === 'LFY') refuse("The last year's records can no longer be changed.")
  return record
}

/**
 * A count or acreage of 0 is shown as a blank field, not as "0".
 */
const entriesOf = (record: PadRecord) =>
  ({
    Date_Of_PAD: dateText(record.day),
    CROP_ID: record.crop,
    Product_Code: record.product?.name ?? '',
    Entry_Mode: record.mode,
    Farmer_Count: String(record.farmerCount || ''),
    Total_Acres: String(record.acres || ''),
    Farmer_Information: record.farmers,
    Image: record.images,
    Status: statusOf(record),
    Created_By: record.author.name,
  }) as const

/**
 * The code 'NA' opens an empty page for a new record. Its territory is then checked against the
 * user's, while for a stored record visibleRecord has done so already.
 */
export function pageOf(context: Context, request: RecordRequest): PageRecord {
  const record = request.Request_Code === 'NA' ? undefined : visibleRecord(context, request.Request_Code)
  const subject = record ?? subjectOf(context, request)
  const [target] = targetsOf(context, subject)
  // A stored record shows the period of its own year, so one from last year keeps last year's
  // dates. A new one gets the current year's.
  const { start, end } = periodOf(target, record ? yearOfDay(context.company, record.day) : 'CFY')
  const scope = { Territory_Code: subject.territory.id, Initiative_Name: subject.initiative }
  const Product = productsOf(context, scope, 'NA')
  return {
    ...scope,
    Territory_Name: subject.territory.title,
    Start_Period: dateText(start),
    End_Period: dateText(end),
    Product,
    Crop: offeredCropsOf(context, scope, ArrayToCommaSep(Product, 'Product_Code', 'NA')),
    ...(record ? entriesOf(record) : { Farmer_Information: [], Image: [] }),
  }
}

function checkedDay({ period }: PadTarget, text: string) {
  const day = dayOfText(text)
  // Both ends of the period are allowed.
  if (day < period.start || day > period.end)
    refuse(`The date must lie between ${dateText(period.start)} and ${dateText(period.end)}.`)
  return day
}

function checkedUse(targets: PadTarget[], { Product_Code = '', CROP_ID: crop = '' }: Saving) {
  // Without a product all the targets stay in, so the crop may then belong to any of them.
  const ofProduct = targets.filter(({ product }) => !Product_Code || product.name === Product_Code)
  if (!ofProduct.length) refuse(`There is no target for ${Product_Code}.`)
  const crops = ofProduct.flatMap(cropsOf).map(({ name }) => name)
  // A blank crop passes, as does a blank product above, because a pending record may be
  // incomplete. Submitting asks for both in saveRecord.
  if (![...crops, OTHER_CROP, ''].includes(crop)) refuse(`There is no target on ${crop}.`)
  return { product: Product_Code ? ofProduct[0]?.product : undefined, crop }
}

function checkedWork(request: Saving) {
  const rows = (request.Farmer_Information ?? []).map(rowOf)
  const fault = faultBeforeSaving(rows)
  if (fault) refuse(fault.message)
  // Rows that are incomplete but raised no fault are dropped here without a message.
  const farmers = rows.filter(isComplete).map(farmerOf)
  const mode = request.Entry_Mode === 'KEY_IN' ? 'KEY_IN' : 'QUICK'
  // With KEY_IN the totals come from the farmers listed, and the figures sent along are ignored.
  // Any other mode counts as QUICK and takes those figures.
  const { Farmer_Count, Total_Acres } = mode === 'KEY_IN' ? totalsOf(farmers) : request
  // Blank text becomes 0 and passes, while a missing figure becomes NaN and is refused. Acres may
  // be fractional, the farmer count may not.
  const [farmerCount, acres] = [Number(Farmer_Count), Number(Total_Acres)]
  if (!Number.isInteger(farmerCount) || !Number.isFinite(acres) || farmerCount < 0 || acres < 0)
    refuse('The farmer count or the acres are not valid.')
  return { mode, farmerCount, acres, farmers } as const
}

function storedImages({ company }: Context, territory: Territory, images: PadImage[], held: PadImage[]) {
  if (images.length > MOST_ATTACHMENTS) refuse(TOO_MANY_ATTACHMENTS)
  const isHeld = ({ Image_Path }: PadImage) => held.some((image) => image.Image_Path === Image_Path)
  // A path is either the address of an image this record already holds or the content of a new
  // one. Any other address is refused, so a file can't be attached just by naming where it is
  // stored.
  if (images.some((image) => !image.Image_Path || (isAddress(image.Image_Path) && !isHeld(image))))
    refuse('An attachment could not be read.')
  return images.map((image) => {
    // Held images keep their address and are not stored again. New ones become readable to users
    // who have the record's territory.
    if (isHeld(image)) return image
    const file = { Attachment: image.Image_Path, Extension: image.Image_Name }
    const address = storeFile(company, file, (reader) => reader.territories.has(territory.id)).Attachment
    // With the dot, no address can pass for base64.
    return { Image_Name: image.Image_Name, Image_Path: `./${address}` }
  })
}

export function saveRecord(context: Context, request: Saving) {
  const { company, user } = context
  const isNew = !request.Request_Code || request.Request_Code === 'NA'
  const earlier = isNew ? undefined : changeableRecord(context, request.Request_Code)
  // For an earlier record these come from the record and not from the request, so saving can't
  // move it to another territory or initiative.
  const { territory, initiative } = earlier ?? subjectOf(context, request)
  const targets = targetsOf(context, { territory, initiative })
  const entries = {
    day: checkedDay(targets[0], request.Date_Of_PAD),
    ...checkedUse(targets, request),
    ...checkedWork(request),
    isSubmitted: request.Type === 'Submit',
  }
  // Zero counts as missing here, so a record with 0 farmers or 0 acres can be saved but not
  // submitted.
  if (entries.isSubmitted && !(entries.product && entries.crop && entries.farmerCount && entries.acres))
    refuse('A record is submitted with its crop, product, farmer count and acres.')

  // Files are stored only after the checks above, so a request refused by them leaves none behind.
  // The new code is taken later still.
  const images = storedImages(context, territory, request.Image ?? [], earlier?.images ?? [])
  const code = earlier?.code ?? nextPadCode(company)
  // Replaces the record as a whole: apart from its code, territory and initiative, nothing carries
  // over unless the request sends it again.
  padRecordsOf(company).set(code, { code, territory, initiative, ...entries, images, author: user })
  return code
}

/**
 * Goes through the same check as saving, so submitted records and last year's can't be deleted
 * either.
 */
export const deleteRecord = (context: Context, code: string) =>
  padRecordsOf(context.company).delete(changeableRecord(context, code).code)
