/*
 * Plans campaigns and takes them through their approval. A new campaign starts an approval for its
 * territory, and that approval decides from then on who may see it, in which list it appears and
 * what status it shows. The same row serves the summary and, with more members, the detail.
 * Approving or rejecting changes the approval and leaves the plan alone.
 */
import { APPROVAL } from '@/core/approval'
import type { CampaignList, CampaignRow, CampaignService } from '@/features/marketing/campaigns/contract'
import { dateText, type Employee } from '../../../company'
import {
  approvalRowsOf,
  approve,
  followed,
  mayDecide,
  mayFollow,
  reject,
  rejectionOf,
  startApproval,
  statusTextOf,
} from '../../../server/approvals'
import { forbid, ok, refuse, type Handlers } from '../../../server/handler'
import { amount, filled } from '../entries'
import { ownPlace } from '../scope'
import { codesOf, cropNamed, periodOf, productNamed } from './entries'
import { kindOf } from './kinds'
import type { Campaign } from './records'
import { CAMPAIGN_APPROVERS, campaignsOf } from './seeds'

/**
 * Amounts go out as text. The comment is the reason of a rejection and stays empty for other
 * campaigns.
 */
const rowOf = (campaign: Campaign): CampaignRow => ({
  Request_Code: campaign.id,
  CAMPAIGN_NAME: campaign.name,
  FROM_DATE: dateText(campaign.day),
  TODATE: dateText(campaign.lastDay),
  EXPENSE_BUDGET: String(campaign.budget),
  Territory_Name: campaign.place.title,
  Employee_Name: campaign.author.name,
  Status_Desc: statusTextOf(campaign.approval),
  Comment: rejectionOf(campaign.approval)?.reason ?? '',
})

/**
 * The order matters: what waits for this user comes first, whatever else holds. An approved
 * campaign has no rejection and so ends up under InProgress.
 */
function listOf(user: Employee, { approval }: Campaign): CampaignList {
  if (mayDecide(user, approval)) return 'MyPending'
  return rejectionOf(approval) ? 'Error' : 'InProgress'
}

export const campaigns: Handlers<CampaignService> = {
  'Campaign/GetCampaignSummary': {
    actor: 'Employee_Code',
    answer(_request, { company, user }) {
      // The three lists exist from the start, so one without campaigns is sent empty instead of
      // missing.
      const lists: Record<CampaignList, CampaignRow[]> = { MyPending: [], InProgress: [], Error: [] }
      // Walks the register from its end, and takes just the campaigns this user may follow.
      for (const campaign of campaignsOf(company).values().reverse())
        if (mayFollow(user, campaign.approval)) lists[listOf(user, campaign)].push(rowOf(campaign))
      return ok(lists)
    },
  },

  'Campaign/GetCampaignDetail': {
    actor: null,
    answer({ CAMPAIGN_ID }, { company, user }) {
      const campaign = followed(user, campaignsOf(company).get(CAMPAIGN_ID))
      // Is_Approver uses the same test as the MyPending list, so the two agree for one user.
      return ok({
        ...rowOf(campaign),
        REMARKS: campaign.remarks,
        Crop_Names: campaign.crops.map(({ name }) => name).join(', '),
        Products: campaign.products.map(({ product, quantity }) => ({
          Product_Name: product.name,
          LIQUIDITY_PLAN: String(quantity),
        })),
        Activities: campaign.rows.map(({ kind, units }) => ({ ...kind, QUANTITY: String(units) })),
        Approval_Heirarchy: approvalRowsOf(campaign.approval),
        Is_Approver: mayDecide(user, campaign.approval),
      })
    },
  },

  'Campaign/AddCampaignPlanner': {
    actor: null,
    nested: { CampaignPlanner: { ListProductCoveredAdd: [{}], ListActivityPlandAdd: [{}] }, document: {} },
    created: ({ Data }) => `Campaign ${Data.Request_Code}`,
    answer({ CampaignPlanner: sent }, context) {
      const { user: author, company } = context
      if (sent.Employee_Code !== author.code) forbid()
      const place = ownPlace(context, sent.Territory_Code)
      const { ListProductCoveredAdd: products = [], ListActivityPlandAdd: activities = [] } = sent
      // Rows without a product or an activity are blank lines of the form and are skipped; a
      // chosen one with an empty quantity counts as 0. All of this is worked out before add runs,
      // so a refusal halfway leaves no campaign behind. The units in the rows become the plan on
      // the dashboard once the campaign is approved.
      const { id } = campaignsOf(company).add({
        ...periodOf(sent.FROM_DATE, sent.TODATE),
        author,
        place,
        name: filled(sent.CAMPAIGN_NAME, 'name'),
        crops: codesOf(sent.FOCUS_CROPS).map((id) => cropNamed(context, id)),
        budget: amount(sent.EXPENSE_BUDGET, 'budget'),
        remarks: sent.REMARKS,
        products: products
          .filter((row) => row.Product_Code)
          .map((row) => ({
            product: productNamed(context, row.Product_Code),
            quantity: amount(row.LIQUIDITY_PLAN, 'liquidation plan'),
          })),
        rows: activities
          .filter((row) => row.ACTIVITY_ID)
          .map((row) => ({ kind: kindOf(row.ACTIVITY_ID), units: amount(row.QUANTITY, 'quantity') })),
        approval: startApproval(company, author, place.territory, CAMPAIGN_APPROVERS),
      })
      return ok({ Request_Code: id })
    },
  },

  'Campaign/SubmitApproval': {
    actor: 'Employee_Code',
    answer({ Request_Code, Status, Comment }, { company, user }) {
      const { approval } = campaignsOf(company).get(Request_Code)
      // The status is turned into a number before it is compared. The comment matters just to a
      // rejection; an approval drops it.
      if (Number(Status) === APPROVAL.approved) approve(user, approval, company.today)
      else if (Number(Status) === APPROVAL.rejected) reject(user, approval, company.today, Comment)
      else refuse('A campaign is either approved or rejected.')
      return ok(null)
    },
  },
}
