// For tests: what the maker's service is known to send, by path, under the folder whose contract has the path. The
// application must be whole with these members alone: whatever else a contract has is ours, and optional there.
//
// `Stock{Code Qty}` is a record, or a list of records, with two members; `*` stands for any name. A `+` marks a member
// of ours that its contract requires, because the screen is nothing without it. Of a path that isn't listed here we know
// no more than the names in its contract.

/** Several records, or lists of them, with the same members. */
const each = (names: string, members: string) =>
  names
    .split(' ')
    .map((name) => `${name}{${members}}`)
    .join(' ')

/**
 * The record's own name is part of this string, so it goes in as one finished member and not as
 * the inside of a pair of braces. A `+` written before it, as in `NewCustomer/GetRequestDetails`,
 * lands on `Approval_Heirarchy` alone. Keep the string a single record: a name put in front of it
 * would take that mark instead. It must also stay above the strings that build on it, because
 * templates are evaluated as the module loads and a `const` can't be read before its own line.
 */
const approvers =
  'Approval_Heirarchy{Approver_Name Approver_Level Approver_Role Status Status_Desc Approved_Date}'
/**
 * Bare names with no record round them, which lets the string serve in two ways. The four enforcer
 * paths use it as the whole answer, while `each('Forecast Collection LiqTracking', notice)` puts
 * it inside braces, giving `Forecast{Status Msg_Type Msg} Collection{Status Msg_Type Msg}` and so
 * on. Wrapping it here would break both.
 */
const notice = 'Status Msg_Type Msg'
/**
 * For the two grids that send `Cells` with an `X_Axis_Id` and a `Y_Axis_Id`, in dispatch and in
 * pad. Both paths also list `X_Axis` and `Y_Axis`, which are members of their own and not these
 * label lists. The summaries under heatmaps have `product_list` and `Locations` instead and can't
 * use this.
 */
const axes = 'X_Axis_Labels{Id Title} Y_Axis_Labels{Id Title}'
/**
 * Only the inside of an `Invoice_List`; each path writes the braces itself. That leaves the path
 * to decide whether the list is required: `ViewPlannedInvoice` and `ViewRejectInvoice` mark it
 * with `+`, `InvoiceList` doesn't.
 */
const invoice = 'Invoice_Number Invoice_Date Invoice_Amount Status_Code Status_Remark Manual_Flag'
/**
 * Shared by the three customer lists, of which `GetCustomerListModuleWiseAdvBiling` adds two names
 * after it inside the same braces. `Customer/GetCustomer` writes out its own members, though many
 * names are the same, so a change here doesn't reach it. Being a template over several lines, the
 * string holds line breaks and indents between names as well as single spaces.
 */
const customer = `
  Customer_Code Customer_Name City Territory_Name gstNo IsVerified GST_S_Id OS Customer_OD Customer_LOB
  Blocked Allow_Blocked_Cust_For_New_Order`
/**
 * A complete `Main` record, used once under `YTD` and once under `MTD`, so a figure is found at
 * `YTD.Main.Main_Sales_AOPB_Pct` and again at `MTD.Main.Main_Sales_AOPB_Pct`. A name added here
 * claims that the service sends it for both. `ValueLabel` stands outside the two, once for the
 * whole answer.
 */
const dashboardFigures = `
  Main{Main_Sales_AOPB_Pct Main_Sales_AOPB_Amt Main_Sales_Actual_Amt Main_Sales_Forecast_Pct
  Main_Sales_Forecast_Amt Main_Returns_Pct Main_Returns_Target_Amt Main_Returns_Actual_Amt
  Main_Collections_Pct Main_Collections_Target_Amt Main_Collections_Actual_Amt Main_NewCustomer_Pct
  Main_NewCustomer_Target_Amt Main_NewCustomer_Actual_Amt Main_DSO_Amt Main_Dues_Pct Main_Dues_OS_Amt
  Main_Dues_OD_Amt}`
/**
 * The names that all eight `EnhanceCL` and `EnhanceCLNew` form, detail and update paths have in
 * common, so an addition here is a claim about every one of them. `FlagToShowBaselineCL` stays out
 * because `EnhanceCLNew/GetRequestForm` isn't known to send it, and `New_Exposure_Max_CrLimit`
 * because the `EnhanceCL` paths aren't.
 */
const limitAmounts = `
  Customer_AOPB Current_Limit Current_Limit_Pct Customer_Current_Enhance_Till_Date
  Customer_Proposed_CL_Enhance_Till Customer_Enhance_CL_Justification Customer_New_AOP
  Customer_Proposed_CL_Amt Customer_Proposed_CL_Pct Increase_AOPB_Amt Increase_AOPB_Pct Increase_CL_Amt
  Increase_CL_Pct Baseline_CL Exposure_Max_CrLimit`
/**
 * Serves the four `EnhanceCL` paths: three have these members at the top of the answer, and
 * `UpdateRequestForm` has them one level down, under `Customer`. `CheckApprover` is here without
 * `Approval_Heirarchy`, so a screen fed by these paths has to manage with no list of approvers.
 */
const limitForm = `
  ${limitAmounts} FlagToShowBaselineCL Request_Code Customer_Code Customer_Name Overall_Status CheckApprover`
/**
 * Serves three `EnhanceCLNew` paths, again with the update's members under `Customer`. The first
 * form, `EnhanceCLNew/GetRequestForm`, doesn't use it, since no approvers, attachments or
 * `Default_` members are known there. Each `Default_` name has a partner without the prefix, such
 * as `Default_Customer_New_AOP` and `Customer_New_AOP`; they are separate members and one doesn't
 * stand in for the other. Of the five members of `Attachments` only the names are known, not what
 * is inside them.
 */
const limit = `
  ${limitAmounts} FlagToShowBaselineCL New_Exposure_Max_CrLimit New_Exposure_Max_CrLimit_Pct Is_Increase
  Default_Customer_New_AOP Default_Customer_Proposed_CL_Amt Default_New_Exposure_Max_CrLimit Request_Code
  Customer_Code Customer_Name Overall_Status Remarks Hold_Status Reason_To_Hold CheckApprover ${approvers}
  last_remarks Financial_Year Turnover Networth
  Attachments{Security_Cheques Financials Personal_Guarantee Customer_History Others}`
/**
 * Used as it stands by the four `UnblockCustomer` paths, and through `unblockingWithFiles` by
 * their `UnblockCustomerNew` counterparts. The update answers have these members at the top, not
 * under `Customer` as the credit limit updates do, so code that reads one kind of update can't
 * simply be pointed at the other.
 */
const unblocking = `
  Overdue_Flag OD_Aging_Days Reason_For_Block Customer_Unblock_Justification Unblock_Till Request_Code
  Customer_Code Customer_Name Overall_Status CheckApprover ${approvers}`
/**
 * Built on `unblocking`, so a name added there is claimed for the `UnblockCustomerNew` paths too;
 * what only they send belongs here. An attachment has an `Image_Path` here but an `Attachment` in
 * `ibOrder`, although both lists are called `AttachmentArr`, so the two can't share a string.
 */
const unblockingWithFiles = `${unblocking} AttachmentArr{Image_Path Extension}`
/**
 * One shape for both drilldowns of the dispatch grid, by either axis. The `+` covers the list
 * itself and not what is in it: the contract must have `ListArr`, while each figure in a row may
 * be absent from it. `Stock` and `RFC` have no percentage of their own among these names, as
 * `Sales` and `Supply` do.
 */
const stockOuts = `
  +ListArr{StockOutDays X_Axis_Name Y_Axis_Name X_Axis_Id Y_Axis_Id Stock Sales Supply RFC Balance_Pending
  SalesPct SupplyPct StockOutPct BalancePendingPct}`
/**
 * Describes a truck both under `In_Transit` and under `Delivered`, so `Delivery_Date` and
 * `Actual_Lead_Time` are listed for trucks still on the way as well. In `DepotMaterailBreakUp{*}`
 * the names vary with the data, and with no braces after the `*` nothing is claimed about the
 * values; compare `Total{*{Value}}` in the liquidity reports, where each value is known to hold a
 * `Value`.
 */
const truck = `
  Truck_Title Transit_Start_Date ETA Delivery_Date Week_Title Week_Days_Title Source_Depot_Code
  Destination_Depot_Code Planned_Lead_Time Actual_Lead_Time Transit_Doc_Number Materials{Material_Code
  Material_Name} DepotMaterailBreakUp{*}`
/**
 * Goes into four places: `Location_Wise_Materials` and `Overall_Materials`, in both the plain and
 * the adhoc request details. `NAdhoc_Qty` is therefore listed for the plain path too. The prefixes
 * don't run evenly, so don't derive one name from another: there are `NForecast_Qty1` and
 * `NForecast_Qty2` but a single `NNForecast_Qty`, and `NNNPrice` exists while no `NNN` name exists
 * for `Is_RPR` or `RPR_Color_Code`.
 */
const skuToApprove = `
  Material_Name Conversion_Factor Product_Code Product_Name Category_Code Category_Name LOB_Code
  Is_Forecasted Is_Overall NPrice NNPrice NAOPB_Qty NNAOPB_Qty NSales_Qty NNSales_Qty NAOPB_Value
  NNAOPB_Value NLY_Sales_Value NNLY_Sales_Value NIs_RPR NNIs_RPR NRPR_Color_Code NNRPR_Color_Code
  Material_Code NForecast_Qty1 NForecast_Qty2 NNForecast_Qty NAdhoc_Qty NNNForecast_Qty NNNPrice NNNAOPB_Qty
  NNNSales_Qty NNNAOPB_Value NNNLY_Sales_Value`
/**
 * Four bare names that lists of tasks extend as they need. `forecastTasks` uses them alone in
 * three lists and adds to them in `Completed`; `ForecastPLanning/RequestSummary` puts
 * `Territory_Code` in front, so that its `MyPending` becomes `MyPending{Territory_Code Loc_Code
 * Loc_Type Month Year}`.
 */
const task = 'Loc_Code Loc_Type Month Year'
/**
 * Common to `RequestSummary` and `RequestSummaryAdhoc` at product level. `Completed` is the one
 * list here whose tasks have more than `task`, so code that draws all four lists can't rely on
 * `Pending_With_Emp_Name` or `Created_Date` in the others. The `Reopen_` and `Working_` members
 * belong to the answer, not to a task; the older-style `ForecastPLanning/RequestSummary` has
 * `Current_Month` and `Current_Year` where this has the `Working_` pair.
 */
const forecastTasks = `
  MyPending{${task}} InProgress{${task}} Completed{Forecast_Month Created_Date ${task}
  Pending_With_Emp_Name} Error{${task}} Reopen_Flag Reopen_Month Reopen_Year Working_Month Working_Year`
/**
 * The end of both `productPlan` and `skuPlan`, placed after their lists close, so these are
 * members of the plan and not of a row. Names such as `NAOPB_Value` occur in the rows too, and the
 * same string then holds the name at two depths. The `NNN` values are known for the plan as a
 * whole even in `productPlan`, whose rows have no `NNN` members.
 */
const planTotals = `
  Territory_Name Request_Code NMonth NNMonth NNNMonth Territory_Code Month Year NAOPB_Value NNAOPB_Value
  NLY_Sales_Value NNLY_Sales_Value NNNAOPB_Value NNNLY_Sales_Value`
/**
 * The products that can be chosen come with a code and a `Scheme` and no name, so a screen can't
 * count on this path for something to show as the title. The string is a whole answer and keeps
 * its outer record, because `GetForecastOfflineData` nests it unchanged:
 * `ProductList{Product_Details{Product_Code Scheme}}`.
 */
const productChoices = 'Product_Details{Product_Code Scheme}'
/**
 * What is known of a product while its forecast is being entered. The outer name,
 * `Product_Details`, is the same as in `productChoices` and `productPlan`, but the members differ,
 * so the three answers aren't interchangeable. `NScheme` has no `NN` partner here, though
 * `skuEntry` has both.
 */
const productEntry = `
  Product_Details{Material_Scheme_Info NMonth NNMonth CAOPB_Qty CSales_Qty YTD_AOPB_Qty YTD_Sales_Qty
  NScheme NPrice NNPrice NAOPB_Qty NNAOPB_Qty NSales_Qty NNSales_Qty Product_Code NForecast_Qty
  NNForecast_Qty}`
/**
 * Rows first, then the totals from `planTotals` beside them. `NAOPB_Value` inside
 * `Product_Details` belongs to one product, and the one after the closing brace to the plan. No
 * `Overall_Status` is known here, unlike in `skuPlan`, so whether a product plan can still be
 * changed can't be read from such a member in this answer.
 */
const productPlan = `
  Product_Details{Product_Code Product_Name Category_Code Is_Forecasted Is_Overall NPrice NNPrice NAOPB_Qty
  NNAOPB_Qty NSales_Qty NNSales_Qty NAOPB_Value NNAOPB_Value NLY_Sales_Value NNLY_Sales_Value NForecast_Qty
  NNForecast_Qty} ${planTotals}`
/**
 * Two levels with much the same names: seven of them, from `Category` to `Is_Planned`, are listed
 * for each material in `Material_List` and again for the product that holds the list. Mind the
 * inner closing brace when editing, since it alone decides which level a name belongs to.
 * `Forecast_Qty` is known for the product only.
 */
const skuChoices = `
  Current_Month Current_Year Request_Code Product_Details{Product_Code Product_Name Forecast_Qty
  Material_List{Material_Code Material_Name Category Is_RPR RPR_Color_Code Is_Scheme Scheme AOPB_Qty
  Is_Planned} Category Is_RPR RPR_Color_Code Is_Scheme Scheme AOPB_Qty Is_Planned}`
/**
 * Answers `GetMaterialDetail` and `GetMaterialDetailAdhoc`, and is the `MaterialDetail` part of
 * the offline data. The list is `Material_Details` here but `Material_Detail` in `skuPlan`, and a
 * lookup by the wrong one finds nothing. The months and years from `CMonth` to `NNNYear` are
 * repeated in each material, while `Current_Month` and `Current_Year` are given once for the
 * answer.
 */
const skuEntry = `
  Current_Month Current_Year Request_Code Territory_Code Territory_Name Material_Details{Material_Name
  Conversion_Factor NProduct_Forecast_Qty NNProduct_Forecast_Qty NValue_On_NRV NNValue_On_NRV NIs_Scheme
  NNIs_Scheme NMonth NNMonth CMonth CYear LYear NYear NNYear NNNMonth NNNYear CAOPB_Qty CSales_Qty
  YTD_AOPB_Qty YTD_Sales_Qty NScheme NNScheme NPrice NNPrice NAOPB_Qty NNAOPB_Qty NSales_Qty NNSales_Qty
  NRPR_Color_Code NNRPR_Color_Code CRPR_Color_Code NNNRPR_Color_Code Material_Code NForecast_Qty1
  NForecast_Qty2 NNForecast_Qty NNNForecast_Qty NNNAOPB_Qty NNNSales_Qty}`
/**
 * The saved plan, with its counts and status outside the rows. A row has `Material_Code` and
 * `Product_Code` but no name, whereas `skuChoices` lists both the code and the name of a material.
 * `Overall_Status` appears at the top for the plan and in `Location_Info` for a single location,
 * where `Reject_Reason` goes with it.
 */
const skuPlan = `
  Overall_Status Reopen_Flag Total_Material Total_RPR_Material Total_Planned_Material
  Total_Planned_RPR_Material Location_Info{Location_Name Overall_Status Reject_Reason}
  Material_Detail{Conversion_Factor Product_Code Is_Forecasted NPrice NNPrice NAOPB_Qty NNAOPB_Qty
  NSales_Qty NNSales_Qty NAOPB_Value NNAOPB_Value NLY_Sales_Value NNLY_Sales_Value NIs_RPR Material_Code
  NForecast_Qty1 NForecast_Qty2 NNForecast_Qty NNNForecast_Qty NNNAOPB_Qty NNNSales_Qty} ${planTotals}`
/**
 * For the `ForecastPLanning` paths, whose answers are shaped differently from those at product
 * level and share no string with them except `notice` and `task`. A product is known only by its
 * `Materials`, without a code or name of its own. The quantity is `Aopb_Qty` here and `AOPB_Qty`
 * in other answers; JavaScript names are case-sensitive, so the spelling has to be kept for each
 * path.
 */
const firstChoices =
  'Current_Month Products{Materials{Material_Code Aopb_Qty Material_Is_RMR Material_Scheme_Array}}'
/**
 * Used for a new entry, for an edit of a planned one and for the offline data, so one form can
 * read all three. Figures are grouped in a record for each period, and the spelling changes
 * between them: `AOPB_Qty` under `YTD` and `Previous_Month`, `AOPB_QTY` under `Current_Month`.
 * `Material_Code` is listed both beside `Material_Info` and inside it.
 */
const firstEntry = `
  Material_Data{Material_Code Material_Info{RPR_MATERIAL_FLAG Conversion_Factor Forecast_Qty Sales_Outlook
  Value_on_NRV Business_Outlook Material_Code Material_Name Product_Code} YTD{AOPB_Qty}
  Previous_Month{AOPB_Qty} Current_Month{Target_AOPB_Achievement_Percent AOPB_QTY Month}
  Current_Month_Prev_Year{Sales_Qty} Overall_Status_Flag Material_Scheme_Info}`
/**
 * Can't borrow `planTotals`, because the names here have underscores: `N_Month`, not `NMonth`. Its
 * locations differ from those in `skuPlan` as well, with `Location_Status` and `Location_Comment`
 * in place of `Overall_Status` and `Reject_Reason`. The `N_` and `NN_` totals each come with a
 * percentage and an AOPB total, but for `C_` only `C_Total_Forecast_NRV` is known.
 */
const firstPlan = `
  Request_Code N_Month NN_Month C_Total_Forecast_NRV Location_Info{Location_Name Location_Status
  Location_Comment} Planned_Material_Data{Product_Name Sales_Qty AOPB_Percent Sales_Percent
  RPR_Product_Color_Code Sales_Outlook Conversion_Factor Product_Code Forecast_Qty Aopb_Qty} Territory_Code
  Month Year Overall_Status_Flag Approver_Level Reopen_Flag N_PCT NN_PCT N_Total_Forecast_NRV
  N_Total_AOPB_NRV NN_Total_Forecast_NRV NN_Total_AOPB_NRV`
/**
 * Shared by the products and the `MonthTotal` of both `getMyEarning` and `getTeamEarning`.
 * `getTeamEarningTotal` writes its own shorter list, because neither `ProductCategory` nor
 * `AchievedPercentage` is known there; using this string for it would claim both.
 */
const points = 'NetSaleValue PointsPerLac ProductCategory Name EarnedPoint TargetPoint AchievedPercentage'
/**
 * One month's figures for one employee. `goal` puts them at the top of its answer and
 * `performance` puts them in each row of `MyPerformanceArr`, so a name added here reaches four
 * paths at two different depths. The `_Calculation` members are separate from the amounts they sit
 * near: `Collection_Incentive_Calculation` and `Collection_Incentive` are both listed.
 */
const monthIncentive = `
  Month Employee_Name Region_Territory Cluster_Name Cluster_Level NCV P_Factor P_Factor_impact
  SlabAndWorkingArr{Slab_Title Slab_Name Slab_Level Slab_Rate} Collection_Incentive_Calculation
  AI_Collection_Incentive_Calculation Impact_Due_To_OD_Calculation P_Factor_Calculation ODColor ODIcon Trend
  Manual Target_Collection Actual_Collection SS_Collection AE_Collection Seed_Collection AI_Collection OD
  Collection_Incentive AI_Collection_Incentive ODImpact Total_Incentive AcheivedPercentage`
/**
 * The answer of `findAll` and also of `ResetIncentiveGoal`, so a screen can read the goal in the
 * same way after a reset. It ends up with two names that differ by an underscore,
 * `AcheivedPercentage` from `monthIncentive` and `Acheived_Percentage` from here. They are
 * different members, and a contract that has one gets nothing from the other.
 */
const goal = `
  SlabInfo{start end overall_incentive ss_incentive} OD_Impact_Percentage IsSetGoal TrendStatus
  ${monthIncentive} Acheived_Percentage`
/**
 * Rows of months, the same for one's own performance and for a member's. Five names come twice,
 * plain and with `Val` at the end, such as `Total_Incentive` and `Total_IncentiveVal`. Both are
 * known to be sent, so a contract should name the one it means to read.
 */
const performance = `
  MyPerformanceArr{key MonthVal Collection_IncentiveVal AI_Collection_IncentiveVal ODImpactVal
  Total_IncentiveVal ${monthIncentive}}`
/**
 * One line pairs a customer with a product, and `stockDetail` uses it for `Product_List` and
 * `Customer_List` alike. A line in the product list therefore names its customer too, and the
 * reverse, so neither list needs the other to label its lines.
 */
const stockLine = `
  Customer_Code Customer_Name Product_Code Product_Name PC_Code PC_Name Distributor_Stock Dealer_Stock
  L3_Price Opening_Stock Sales_Value`
/**
 * Used by `GetStockDetail` and `GetCustomerProductDetail`. `GetTrackingList` also has a
 * `Product_List` and a `Customer_List`, but with other members: `Is_Submitted` is known there and
 * not here, and the stock quantities are known here and not there. `PC_Code` and `PC_Name` are
 * listed for the answer and again in every line.
 */
const stockDetail = `
  Tracking_List{Code Name} Product_List{${stockLine}} Customer_List{${stockLine}} Overall_Status LOB_Code
  PC_Code PC_Name`
/**
 * Used under both `YtdData` and `MtdData` of the marketing dashboard. `Campaign` and `FairEvents`
 * have a plan to compare with, but `AgriExtension` has bare counts only; its planned figures come
 * from `GetAgriExtension`, through `extensionCounts`. `F_Contact` has an underscore here and a
 * hyphen in `MarketingDashboard/GetCampaign`, where the name `F-Contact` must be quoted to be used
 * as a key.
 */
const activityCounts = `
  LiquidityTracker{NoOfCustomer Percentage TouchedBasedCustomer} AgriExtension{Demo Meeting F_Contact
  Events} Campaign{Percentage Plan Actual} FairEvents{Percentage Plan Actual} PestAttack{Total High Medium
  Low} NotifyConcernSummary{Product Total Branding Packing}`
/**
 * Expands to five records in a row, beginning `DEMONSTRATION{PLAN ACTUAL PERCENTAGE}
 * DEMOFEEDBACK{PLAN ACTUAL PERCENTAGE}`. `each` splits its first argument at single spaces, so the
 * names must stay on one line with one space between them: two spaces would yield an empty name
 * and a nameless `{PLAN ACTUAL PERCENTAGE}`, and a line break would leave two names joined as one.
 */
const extensionCounts = each(
  'DEMONSTRATION DEMOFEEDBACK VILLAGEMEETING SPOTMEETING FARMERCONTACT',
  'PLAN ACTUAL PERCENTAGE',
)
/**
 * The inside of each list in `Campaign/GetCampaignSummary`, where `each` repeats it for
 * `MyPending`, `InProgress` and `Error`. The marks are on the members and not on the lists, so the
 * contract may leave a whole list optional and still require these eight in a campaign.
 * `Request_Code` is the one name without a mark. The line break does no harm, because `each`
 * splits only the names and copies the members as they are.
 */
const campaign = `
  Request_Code +Territory_Name +Employee_Name +Status_Desc +Comment +CAMPAIGN_NAME +FROM_DATE +TODATE
  +EXPENSE_BUDGET`
/**
 * A `+` given with a name stays in front of it, so this becomes `+MyPending{Request_Code}
 * +Completed{Request_Code}` and so on for the six lists. The contract must have all six, yet only
 * the code of a request is known to be sent, so a row has to be presentable with nothing else.
 * `IBOrder/RequestSummary` has other list names, unmarked, and so makes its own call.
 */
const requestLists = each('+MyPending +Completed +InProgress +UnActioned +Actioned +Rejected', 'Request_Code')
/**
 * Loading, saving and splitting an order all answer with this shape, so the screen can take a
 * fresh order from any of them. `Overall_Status` occurs at three depths: the order, a line in
 * `Cart`, and an entry in that line's `Order_Detail_List`. The code of the request is
 * `Request_Code` in a cart line but `REQUEST_CODE` in the order and in `Order_Detail_List`. The
 * double brace after `Depot_Stock` closes `DepotList` and then `Cart`; whatever follows it belongs
 * to the order.
 */
const ibOrder = `
  Customer_Code Order_Reference_No PO_Date SO_Request_Date Expected_Delivery_Date Freight Payment_Terms
  Shipping_Code TermsShipment Available_CL AttachmentArr{Attachment Extension} AttachmentLength
  Cart{Request_Code Qty Total_Order_Price PriceVsApprovedNRV Delivery_Request_Date Requestor_Remarks
  Dispatch_Type IsOpportunity DispatchScheduleDetail{Dispatch_Date Qty} Order_Detail_List{Depot_Name
  Sap_Info Mat_UID Is_Detail Is_SendToSap Overall_Status Sap_SO Immediate_Date REQUEST_CODE Item_Qty
  Item_Value Dispatch_Date IsOpportunity IsSplited} Submitted_Records{Sap_SO Dispatch_Location Item_Qty
  Item_Value} Balance_Qty Is_Short_Closed Overall_Status Order_Status Sales_So_Number Bill_Doc_No
  SAP_REMARKS Material_Code Material_Name DepotList{Depot_Name Depot_Stock}} Deleted Currency_Type
  REQUEST_CODE Overall_Status CheckApprover ${approvers}`
/**
 * The approvers are inside `InvoiceDetail`, so each returned line has its own chain and there is
 * none for the request as a whole. `Return_Qty` is listed for the line and again for each batch in
 * `BatchDetail`. `ReasonDescription` is left to the two paths that use this string, because
 * `InvoiceBatchDetail` requires it and `ViewApproval` doesn't.
 */
const returned = `
  Parent_Request_Code InvoiceDetail{Request_Code Material_Code Invoice_Number Return_Reason_Desc
  Return_Reason Return_Qty Status Reason_For_Reject Is_Ret_Requestor Is_Material_Received
  MaterialReceivedStatus{Material_Received_Remarks} ${approvers} BatchDetail{Line_Item_Number Batch_Number
  Batch_Expiry Batch_Quantity Return_Qty Feasibility_Flag}} Customer_Code`

/**
 * Looked up first by the folder of the contract and then by path, and both must match to the
 * letter: `PAD/` and `PAd/`, or `Filters/` and `filters/`, are different keys. The type promises a
 * string for any key, so a path that isn't listed yields `undefined` at run time, and by default
 * the compiler won't say so. Nor does it look inside the strings, where a misspelt name or an
 * unclosed brace goes unnoticed. A lone `URL` means an answer of which nothing but that member is
 * known. Write a `+` only where that path's own contract requires the member.
 */
export const members: Record<string, Record<string, string>> = {
  'src/features/collection': {
    'CollectionPlan/GetNotificationAlert': each('Forecast Collection LiqTracking', notice),
    'CollectionPlan/GetCollectionPlanData': `
      TerritoryDetailsById{overDueInformation{overdueAging overdueAmt collectionPlan balanceOverdue
      custInfo{+Customer_Code +Customer_Name overDues overDuesActul isSelected} isCustSelected
      isCustSelectedImg} valueInText collectionMonth collectionYear lobArr{lob} currMonth dso OverallStatus}
      OverallStatus`,
    'CollectionPlan/GetCustomerList': 'ViewCustomers{+Customer_Code +Customer_Name overDues isSelected}',
    'Incentive/GetIncentiveCollection': 'Incentive_Collection',
    'CollectionPlan/GetStatusCount': 'StatusCount',
    'CollectionPlan/GetStatusDetails':
      'Working_Month Working_Year Status_Details{areaCode RequestID Month Year}',
    'CollectionPlan/GetTerritoryList': 'Territory_List{Code Name}',
    'CollectionPlan/ViewPlanList': `
      ViewPlan{areaCode action percentage totalCollection rejectReason} screenType valueInText
      totalPercentage totalOverdue totalCollection OverallStatus Parent_Location_Name Parent_Location_Status
      Parent_Location_Comment Location_Comment Location_Info{+Location_Name +Location_Status}`,
  },
  'src/features/credit': {
    'EnhanceCLNew/RequesterSummary':
      'CategoryName Count +CategoryDetail{Request_Code Customer_Name Created_Date Status_Desc}',
    'EnhanceCLNew/GetRequestForm': `
      ${limitAmounts} New_Exposure_Max_CrLimit New_Exposure_Max_CrLimit_Pct Request_Code Customer_Code
      Customer_Name Overall_Status CheckApprover`,
    'EnhanceCLNew/GetRequestFormCompleted': limit,
    'EnhanceCLNew/GetRequestDetails': limit,
    'EnhanceCLNew/UpdateRequestForm': `Customer{${limit}}`,
    'EnhanceCL/RequesterSummary': each(
      '+MyPending +Processing +Completed +Unprocessed',
      'Request_Code Customer_Name',
    ),
    'EnhanceCL/GetRequestForm': limitForm,
    'EnhanceCL/GetRequestFormCompleted': limitForm,
    'EnhanceCL/GetRequestDetails': limitForm,
    'EnhanceCL/UpdateRequestForm': `Customer{${limitForm}}`,
    'UnblockCustomerNew/RequesterSummary':
      'CategoryName +Count +CategoryDetail{Request_Code Customer_Name Status_Desc}',
    'UnblockCustomerNew/GetRequestForm': unblockingWithFiles,
    'UnblockCustomerNew/GetRequestFormCompleted': unblockingWithFiles,
    'UnblockCustomer/GetRequestForm': unblocking,
    'UnblockCustomer/GetRequestFormCompleted': unblocking,
    'UnblockCustomerNew/GetRequestDetails': unblockingWithFiles,
    'UnblockCustomer/GetRequestDetails': unblocking,
    'UnblockCustomerNew/UpdateRequestForm': unblockingWithFiles,
    'UnblockCustomer/UpdateRequestForm': unblocking,
  },
  'src/features/customers': {
    'Customer/GetCustomerList': `CustomerCollection{${customer}}`,
    'Customer/GetCustomerListModuleWise': `CustomerCollection{${customer}}`,
    'Customer/GetCustomerListModuleWiseAdvBiling': `
      CustomerCollection{${customer} IsCustomerInException AdvFlag}`,
    'Customer/GetCustomer': `
      Customer{Customer{Zone_Name State_Name Region_Name Depot_Name Depot_City Lob_Name TI
      Customer_Mobile_No Customer_Classification Customer_Type_Code Customer_DSO_Rating Dso_Days
      Customer_Blocked_Status Reason_For_Block Customer_Profile_Status Territory_Total_Sales Customer_Sales
      Customer_OS Customer_OSvOD_Pct Customer_UsedCL_Pct Customer_YTDvAOPB_Pct Customer_Performance
      Customer_AOPB Customer_YTD Customer_LastFY_YTD Customer_Total_CL Customer_Used_CL gstNo Extension
      Customer_Code Customer_Name City GST_S_Id Allow_Blocked_Cust_For_New_Order Customer_OD Territory_Name}
      Overdue{+Invoice_Number +Due_Date +Days_Overdue +Amount} Total_Overdue Payments{+Payment_Number
      +Payment_Date +Mode +Amount} Total_Payment Orders{Invoice_Number +Invoice_Date +Amount
      details{+Material_Name +Qty +Amount}} Total_Order AccountSummary{+Request_Date +From_Date +To_Date
      Status}}`,
    'Customer/GetCustomerGSTImage': 'GSTIN Extension gstNo',
    'CustomerStatement/SubmitCustomerStatement': '+Request_Date +From_Date +To_Date Status',
    'SalesReturn/EmployeeHierarchyStatus': 'ModuleName Flag Configuration{Value}',
    'Filters/GetCheckedCustomer': 'Customer{City Name Code}',
    'NewCustomer/RequesterSummary': requestLists,
    'NewCustomer/GetRequestDetails': `
      imageList{title description data} +${approvers} Request_Code Exposure_Max_CrLimit
      Projected_Annual_Turnover Proposed_Max_Credit_Limit`,
    'NewCustomer/GetCustomerDocument': 'IMAGE',
  },
  'src/features/dashboard': {
    'Dashboard/GetDashboard': `ValueLabel YTD{${dashboardFigures}} MTD{${dashboardFigures}}`,
  },
  'src/features/dispatch': {
    'DispatchPlanning/GetHeatMap': `
      ${axes} +Cells{Pct Supply RFC Stock X_Axis_Id Y_Axis_Id} X_Axis Y_Axis LocationType`,
    'DispatchPlanning/Get_X_Axis_DrillDown': stockOuts,
    'DispatchPlanning/Get_Y_Axis_DrillDown': stockOuts,
    'DispatchPlanning/GetHeatMapFile': 'URL',
    'DispatchPlanning/DispatchPlanningSummary': `
      depot_capacity_status_id depot_capacity_status_text Month_Wise_data{month Week_Wise_data{week_days
      week_planning week_quantity}}`,
    'DispatchPlanning/GetPlannedMaterial': `
      Capacity_Flag Capacity_Flag_Status Capacity_Utilized Capacity Capacity_Percentage IS_SUBMITED
      Planned_Material{MATERIAL_CODE MATERIAL_NAME VISIBLE_ZM_ASK ZM_WEEK_ASK PLANNED_TO_DISPATCH}`,
    'DispatchPlanning/GetMaterialList': 'Material_List{Material_Code Material_Name}',
    'DispatchPlanning/GetMaterialInformation': `
      Conversion_Factor Material_List_Info{Material_Name Information Week_Data{Week_Title
      Planned_To_Dispatch Possible_To_Dispatch Zone_Week_Ask Week_Additional_Priority Dispatched_This_Week
      Balance_Pendency}}`,
    'DispatchPlanning/GetTruckTrackingDetail': `
      Depot_Limit_Capacity_Status_Flag Depot_Limit_Capacity_Status In_Transit{${truck}} Delivered{${truck}}
      Overall{Material_Code Material_Name Information Dispatched WDP_ZWA WDP_Addin_priority Month_Pendency
      WDP_ZWA_Pct WDP_Addin_priority_Pct Month_Pendency_Pct}`,
    'DispatchPlanning/GetDispatchFile': 'URL',
    'DispatchPlanning/GetDepotUtilizationFile': 'URL',
  },
  'src/features/drilldown': {
    'ProvisionalDiscount/GetPDSummary': `
      +Rows{Title Code Value_Data{Title Value Percentage}} +Totals{Title Value Percentage}
      Category_List{PC_Code PC_Desc}`,
    'ProvisionalDiscount/GetPDSummary_Excel': 'URL',
  },
  'src/features/forecast': {
    'ForecastPLanning_atProductLevel/GetMaterialDetailAdhoc': skuEntry,
    'ForecastPLanning_atProductLevel/RequestSummary_Details': `
      Material_Detail{Location_Code Location_Name NOverall_Status NNOverall_Status Reject_Reason
      +Location_Wise_Materials{${skuToApprove}} NAOPB_Value NNAOPB_Value NLY_Sales_Value NNLY_Sales_Value
      NForecast_Value NNForecast_Value NFC_vs_AOPB_Percent NNFC_vs_AOPB_Percent NFC_vs_LY_Sales_Percent
      NNFC_vs_LY_Sales_Percent} Allow_Approval Overall_Status Location_Info{Location_Name Overall_Status
      Reject_Reason Is_Parent} +Overall_Materials{${skuToApprove}}`,
    'ForecastPLanning_atProductLevel/RequestSummary_Details_Excel': 'URL',
    'ForecastPLanning_atProductLevel/RequestSummaryAdhoc_Details': `
      Material_Detail{Location_Code Location_Name NOverall_Status NNOverall_Status NOverall_Status_Adhoc
      Reject_Reason +Location_Wise_Materials{${skuToApprove}} NAOPB_Value NNAOPB_Value NLY_Sales_Value
      NNLY_Sales_Value NForecast_Value NNForecast_Value NFC_vs_AOPB_Percent NNFC_vs_AOPB_Percent
      NFC_vs_LY_Sales_Percent NNFC_vs_LY_Sales_Percent} Allow_Approval Allow_Approval_Adhoc Overall_Status
      Location_Info{Location_Name Overall_Status Reject_Reason Is_Parent}
      +Overall_Materials{${skuToApprove}}`,
    'ForecastPLanning_atProductLevel/FCEnforcer': notice,
    'ForecastPLanning_atProductLevel/GetPlannedProduct': productPlan,
    'ForecastPLanning_atProductLevel/GetPlannedMaterial': skuPlan,
    'ForecastPLanning_atProductLevel/GetProductList': productChoices,
    'ForecastPLanning_atProductLevel/GetMaterialList': skuChoices,
    'ForecastPLanning_atProductLevel/GetProductDetail': productEntry,
    'ForecastPLanning_atProductLevel/GetMaterialDetail': skuEntry,
    'ForecastPLanning_atProductLevel/GetForecastOfflineData': `
      ProductList{${productChoices}} ProductDetail{${productEntry}} PlannedProduct{${productPlan}}
      MaterialList{${skuChoices}} MaterialDetail{${skuEntry}} PlannedMaterial{${skuPlan}}`,
    'ForecastPLanning_atProductLevel/GetPlannedProductDetail_Excel': 'URL',
    'ForecastPLanning_atProductLevel/GetPlannedMaterial_Excel': 'URL',
    'ForecastPLanning/FCEnforcer': notice,
    'ForecastPLanning/RequestSummary': `
      Reopen_Flag Reopen_Month Reopen_Year Current_Month Current_Year
      ${each('MyPending Completed InProgress Error', `Territory_Code ${task}`)}`,
    'ForecastPLanning/RequestSummary_Details': `
      Data{Location_Code Comment Overall_Status Location_Wise_Materials{+Material_Product_Name AOPB_Percent
      Aopb_Nrv_Qty} Location_Name} Current_Month Current_Year Location_Info{Is_Parent Location_Name
      Location_Status Location_Comment} Allow_Approval`,
    'ForecastPLanning/RequestSummary_Details_Excel': 'URL',
    'ForecastPLanning/GetUnPlannedProductList': firstChoices,
    'ForecastPLanning/GetPlannedProductDetail': firstPlan,
    'ForecastPLanning/GetPlannedProductDetail_Excel': 'URL',
    'ForecastPLanning/GetUnPlannedProductDetail': firstEntry,
    'ForecastPLanning/GetPlannedProductDetail_ToEdit': firstEntry,
    'ForecastPLanning/GetForecastOfflineData': `
      UnplannedProductList{${firstChoices}} MaterialDetail{${firstEntry}} PlannedMaterial{${firstPlan}}`,
    'ForecastPLanning_atProductLevel/RequestSummary': forecastTasks,
    'ForecastPLanning_atProductLevel/RequestSummaryAdhoc': forecastTasks,
    'ForecastPLanning_atProductLevel/GetForecastCreator': 'Requestor',
  },
  'src/features/heatmaps': {
    'LiquidityPerformance/GetHeatMapSummary': `
      product_list{product_name product_code} Locations{location_name location_code} LocationType
      ProductType Locations_dataArr{data_value{LiquidityPercentage Product Material_Code}}`,
    'LiquidityPerformance/GetProductDrillDown': `
      ProductArr{+Opening_Qty +Sales_Qty +Closing_Qty +Liquidation_Qty +LiquidityPercentage Location_Code
      Location_Name}`,
    'LiquidityPerformance/GetLocationDrillDown': `
      LocationArr{+Opening_Qty +Sales_Qty +Closing_Qty +Liquidation_Qty +LiquidityPercentage Product_Code
      Product_Name}`,
    'HeatMap/GetHeatMapSummary': `
      product_list{product_name product_code} Locations{location_name location_code} LocationType
      +ProductType +Locations_dataArr{data_value{Sales_Qty AOPB_Qty LY_Sales_Qty Forecast_Qty Product
      Material_Code}}`,
    'HeatMap/GetProductDrillDown': `
      ProductArr{AOPBPercentage GrowthPercentage ForecastPercentage ReturnPercentage Return_Qty
      LFY_Return_Qty Sales_Qty AOPB_Qty LY_Sales_Qty Forecast_Qty Location_Code Location_Name}`,
    'HeatMap/GetLocationDrillDown': `
      LocationArr{AOPBPercentage GrowthPercentage ForecastPercentage ReturnPercentage Return_Qty
      LFY_Return_Qty Sales_Qty AOPB_Qty LY_Sales_Qty Forecast_Qty Product_Code Product_Name}`,
  },
  'src/features/incentives': {
    'AnnualIncentive/getLYDSOData': 'DSO_Data{+Month Actual} Overall_Lfy_Dso Overall_Target_Dso',
    'AnnualIncentive/getGoalList': `
      Slab_Information{${each('PAD BRENVIK DSO', '+Achieved_Point +Incentive +Additional_Point')}}`,
    'AnnualIncentive/getMyEarning': `
      MonthHierarchy{Month{Product{${points}} Name EarnedPoint TargetPoint AchievedPercentage}
      +MonthTotal{${points}}} ProductVicePoint{Product PointsPerLac GPL}`,
    'AnnualIncentive/getTeamEarningTotal': `
      MonthHierarchy{Month{Product{NetSaleValue PointsPerLac Name EarnedPoint TargetPoint} Name EarnedPoint
      TargetPoint} MonthTotal{NetSaleValue PointsPerLac Name EarnedPoint TargetPoint}}
      MonthTotal{NetSaleValue PointsPerLac Name EarnedPoint TargetPoint}
      ProductVicePoint{Product PointsPerLac GPL}`,
    'AnnualIncentive/getTeamEarning': `
      Name EarnedPoint TargetPoint AchievedPercentage Month{Product{${points}} Name EarnedPoint TargetPoint
      AchievedPercentage} MonthTotal{${points}}`,
    'AnnualIncentive/downloadFileMyEarning': 'URL',
    'AnnualIncentive/downloadFileTeamEarning': 'URL',
    'IncentivePerformance/findAll': goal,
    'IncentivePerformance/ResetIncentiveGoal': goal,
    'IncentivePerformance/GetMyPerformance': performance,
    'IncentivePerformance/GetMemberPerformance': performance,
    'IncentivePerformance/GetTeamPerformanceDetail':
      'Filter_Role MyTeamPerformanceArr{Employee_Code Employee_Name Total_Incentive}',
    'IncentivePerformance/GetPeople': 'PeopleArr{P_Id P_Name}',
  },
  'src/features/liquidity': {
    'LiquidityTracking/GetLiquidityReport': 'Total{*{Value}} Data{+Title +Code Value_Data{*{Value}}}',
    'LiquidityTracking/GetLTReport': 'Total{*{Value}} Data{+Title +Code Value_Data{*{Value}}}',
    'LiquidityTracking/GetLiquidityReport_Excel': 'URL',
    'LiquidityTracking/DownloadLiquidityReportWebExcel': 'URL StatusCode',
    'LiquidityTracker/GetLiquidityTrackerList': `
      LiquidityTrackerFilter{+LIQUIDITY_TRACKER_ID +CUSTOMER_CODE +Customer_Name +MONTH_YEAR Territory_Name
      Region_Name State_Name}`,
    'LiquidityTracker/GetLiquidityTracker': `
      LiquidityTrackerArray{Product_ID Product_Name SS SOMOS EOMCS LSOM Sales
      Last_Stock DETAILS_UID Status} CUSTOMER_CODE RETAILER_ID MONTH_YEAR`,
    'LiquidityTracker/GetProductByPG': 'LiquidityTrackerProductList{Product_Code Product_Name}',
    'LiquidityTracking/LQTEnforcer': notice,
    'LiquidityTracking/RequestSummary': each(
      'MyPending Completed InProgress Error',
      'Location_Code Location_Name Location_Type Tracking_Type Month Year',
    ),
    'LiquidityTracking/GetTrackingList': `
      Customer_List{Customer_Code Customer_Name cust_lob_Code Is_Submitted} Product_List{Product_Code
      Product_Name PC_Code Lob_Code Is_Submitted} Overall_Status Request_Code`,
    'LiquidityTracking/GetStockDetail': stockDetail,
    'LiquidityTracking/GetCustomerProductDetail': stockDetail,
    'LiquidityTracking/GetApprovalDetail': `
      List{Location_Code Location_Name Status Reject_Reason Request_Code} Location_Code Location_Name
      Overall_Status Status Comment Location_Comment Location_Info{+Location_Name +Status} Month Year`,
  },
  'src/features/market': {
    'Competitor/SearchBrand': '+Brands{BrandId BrandName CompanyName}',
    'Competitor/GetCompanyByRegion': 'AllCompany{Company_Id Company_Name}',
    'Competitor/GetBrandByCompany': 'Brand_Id Brand_Name Competitor_Name',
    'Competitor/GetBrandByID': `
      Company Region RecommendedCrops Recommended_Crops_Id BRAND_IMAGE CompBrandDetails{Details_Uid Date
      Status CreditPrice Mrp_Per_Unit DiscountPrice PackingIn SchemeInfo StateVolume} +Company_Id BrandName
      ProductCategory TechnicalName Region_Code +Territory_Code RecommendedPest DosePerAcre
      FarmerPerAcreCost ConsumptionTime`,
    'NotifyConcern/GetComplaintType': 'ComplainType{Type_ID Type}',
    'NotifyConcern/GetNatureOfComplain':
      'NatureOfComplain{Nature_of_Complain_ID Nature_of_Complain Notify_EmailID}',
    'Retailer/SearchRetailer':
      'Retailer{Retailer_Id Retailer_Name Retailer_Mobile Territory_Name Region_Name State_Name}',
    'Retailer/GetRetailer': 'Retailer{Retailer_Id Retailer_Name Customer_Code}',
    'Retailer/GetRetailerDetail': `
      Retailer_Id VillageDetails{Village_Id Villlage_Name} MajorCropDetails{Crop_Id Crop_Name}
      CompitetorDetails{+Brand_Id +Brand_Name +Company_Name} Retailer_Name Retailer_Address Retailer_Mobile
      Retailer_TotalSales Territory_Code Customer_Code Discontinue_Status`,
    'StockCheck/GetStockCheckData': 'Material_Name',
    'StockCheck/GetOldStock': 'Material_Name',
    'StockCheck/SearchNearSearch': 'productList{productName depotList{depotname stock}}',
  },
  'src/features/marketing': {
    'ActivityTracker/GetActivityList': 'ActivityList{ACTIVITY_ID ACTIVITY_NAME}',
    'ActivityTracker/FilterActivities': '+Activities{TRACKER_ID ACTIVITY_NAME}',
    'Campaign/GetCampaignSummary': each('MyPending InProgress Error', campaign),
    'Village/GetCrop': 'Crop{Crop_Id Crop_Name}',
    'Village/SearchVillage': 'Village{Village_Id Villlage_Name Territory_Name Region_Name State_Name}',
    'Village/GetVillageDetail': `
      VillageDetail{+Village_Id Created_By Updated_By +Farmer_Count VillageKharifCrops{Crop_Name Area_Name}
      VillageRabiCrops{Crop_Name Area_Name} Village_Name Territory_Code Village_Mandi Village_Taluka
      Village_Mandal Sarpanch_Name Sarpanch_Mobile Panchayat_Type Village_Market_Day Village_Market_Place
      +Territory_Name Region_Name +State_Name Info_Source_Id Info_Source_Name}`,
    'Village/GetInfoSource': 'InfoSrc{Info_Source_Id Info_Source_Name}',
    'Farmer/SearchFarmer': `
      Farmers{+Farmer_Id Farmer_Name Farmer_Head Farmer_Mobile1 Farmer_Mobile2 Farmer_Mobile3 Territory_Name
      Region_Name State_Name}`,
    'Farmer/GetFarmerDetail': `
      +Farmer_Id CATEGORY +Village_Name +Retailer_Name +Customer_Name +Created_By +Updated_By Farmer_Photo
      IsDuplicate CropsDetail{Crop_Name Area_Name Season_Name} Farmer_Father Territory_Code Village_Id Taluk
      District Farmer_Email Irrigation_Source Pest_Prone Retailer_Id Customer_Id Farmer_Name Farmer_Head
      Farmer_Mobile1 Farmer_Mobile2 Farmer_Mobile3 Territory_Name Region_Name State_Name`,
    'Territory/GetTerritoryDetails': `
      IdDetails{Region_Name State_Name}
      ${each('KharrifDetails RabiDetails', 'CropName AreaInACres VillageRollUp')} KharifInfoSource
      KharifInfoSourceName`,
    'MarketingDashboard/GetDashboard': `
      SummaryData{BrenvikPotential{Customer Villages Crops} CropArea{Khariff Rabi Total} Farmers{Total
      Advance Leader Progressive} MarketInformation{NewCompProducts NonBrenvikRetailers BrenvikRetailers}}
      YtdData{${activityCounts}} MtdData{${activityCounts}}`,
    'MarketingDashboard/GetAgriExtension': `YtdData{${extensionCounts}} MtdData{${extensionCounts}}`,
    'MarketingDashboard/GetCampaign': each('YtdData MtdData', 'Others Demo Meeting F-Contact'),
    'DemoTracker/SearchDemoTracker':
      'DemoTrackerAllSearchResult{+DEMO_ID DEMO_NAME TERRITORY_NAME REGION_NAME STATE_NAME}',
    'DemoTracker/GetDemoDetails': `
      DEMO_DATE DemoTrackerFarmerDetails{FARMER_NAME} DemoTrackerProductDetails{Product_Name} +DEMO_ID
      DEMO_NAME +TERRITORY_NAME +REGION_NAME +STATE_NAME ACTUAL_FOLLOWUP_DATE_EXISTS +DEMO_TIME
      +DEMO_OBSERVED_BY +DEMO_REMARKS +REMINDER_FOLLOWUP_DATE DEMO_PHOTO +ACTUAL_FOLLOWUP_DATE
      +FARMERS_PRESENT +FOLLOWUP_REMARKS FARMER_PHOTO AUDIO_CLIP`,
    'EventReport/SearchEventReport': 'Event_Name',
    'Meeting/SearchMeeting':
      'SearchMeeting{+Meeting_Id Meeting_Type Village_Name Territory_Name Region_Name State_Name}',
    'PestAttackInfo/FilterPestAttackInfo': '+PestAttackInfo{PESTINFO_ID VILLAGE_NAME}',
    'AgriExtension/SearchPlans': '+Plans{PLAN_ID BD_NAME}',
    'AgriExtension/GetActivityList': 'ActivityList{ACTIVITY_ID ACTIVITY_NAME}',
    'AgriExtension/GetPlanDetail':
      'BD_CODE AgriExtensionPlannerArray{ACTIVITY_ID ACTIVITY_NAME PLAN_UNITS} +PLAN_ID +BD_NAME',
  },
  'src/features/orders': {
    'IBOrder/GetProductList': `
      PG_Code +Price Material_Code Material_Name +DepotList{Depot_Name Depot_Stock} +Material_UOM +IsUOMInt
      +Approved_NRV Customer_LOB`,
    'IBOrder/GetMasters': '+Customer_Name +Available_CL +Payment_Terms +TermsShipment',
    'IBOrder/GetFreightDetails': '+Freight',
    'IBOrder/RequestSummary': each(
      'MyPending InProgress UnActioned Actioned completed_orders PartiallyCompleted Error_orders rejected_orders',
      'Request_Code',
    ),
    'IBOrder/GetOrderDetails_New': ibOrder,
    'IBOrder/SaveOrder': ibOrder,
    'IBOrder/IBSplitOrder': ibOrder,
    'NewOrder/GetProductList': `
      Material_Code Material_Name PG_Code PC_Code Price Current_Stock Transit_Stock InProgress Near_Expiry
      Virtual_Depot_Code Virtual_Depot_Stock Available_CL`,
    'NewOrder/GetShippingDetails':
      'ShippingDetails{+Shipping_Code +Address +City +PinCode +Depot_Code +Depot_Name}',
    'NewOrder/RequestSummary': requestLists,
    'NewOrder/GetOrderDetails': `
      REQUEST_CODE Customer_Code Requestor_Code Request_Date Scheme_Code Shipping_Code Cart{Request_Code
      Material_Code +Material_Name Qty Virtual_Depot_Qty Total_Order_Qty Delivery_Request_Date
      Requestor_Remarks IsOpportunity Virtual_Depot_Code Price Current_Stock Near_Expiry Transit_Stock
      Virtual_Depot_Stock} TOVA_Remarks Total_Order_Price Available_CL +Overall_Status ${approvers}`,
    'NewOrder/ChangeDepot': `
      Depot_Code +depotArr{Depot_Code IsVirtualDepot Products{Material_Code Material_Name Forecast Adhoc
      Last_Month_Pendency Supply_Requirement I_Stock Pendency_For_This_Month Dispatched_To_Depot_Till_Week
      Virtual_Depot_Stock Virtual_Depot_Sales Dispatch_Qty_This_Week Balance_Pendency}}`,
    'NewOrder/UpdateDepotAndHerarichy': approvers,
    'SalesOrder/RequestSummary':
      'CategoryName Count CategoryDetail{+Request_Code +Customer_Code +Customer_Name}',
    'SalesOrder/ViewOrderDetails': `
      orderNo depotCode depotName etaDate cartDetail{materialCode iProductModelId materialName orderQty
      pendingQty OrderStatusDesc} ${approvers} isNewOrder poStatusText poStatusTextVisible refHeader`,
    'SalesOrder/GetOrderFormData': 'balanceCreditLimit outstanding overdue',
    'SalesOrder/GetProductList': `
      iProductModelId Material_Name sProductName sProductPrice Current_Stock PC_Code PG_Code packSize
      gstPerc cgst sgst productCode discountData{*}`,
    'SalesOrder/GetCollectionForm':
      'StartDate MaxTillDate Schedule_Data{Collection_Date Collection_Amount Status} CP_Amount',
    'SalesOrder/GetDepotData': '+Depot_Code +Depot_Name',
    'SalesOrder/GetDepotWiseStock': 'Stock{materialCode currentStock}',
    'SalesOrder/GetEnforcer': notice,
  },
  'src/features/pad': {
    'PAD/GetInitiativeList': 'Initiative_List{Initiative_Name}',
    'PAD/GetProductList': 'Product{Product_Code Product_Name}',
    'PAD/GetCropList': 'Crop{CROP_ID CROP_NAME}',
    'PAD/GetTerritoryList': 'Territory_List{Territory_Code}',
    'PAD/GetFarmerCropProductDetails': `
      Crop{CROP_ID CROP_NAME} Product{Product_Code Product_Name} +Farmer_Information{Farmer_Name
      Farmer_Mobile Acres_Covered} Image{Image_Name Image_Path} Start_Period End_Period CROP_ID Product_Code
      Farmer_Count Total_Acres`,
    'PAD/GetPADFarmersExcelFile_Format': 'URL',
    'PAD/Populate_FarmerExcel': 'Farmer_Information{Farmer_Name Farmer_Mobile Acres_Covered}',
    'PAD/GetFarmerDuplicateCount': 'Mobile_No Duplicate',
    'PAD/GetPADDashboardData': `
      +PadData{Actual Target Coverage Overall_Actual Overall_Target Overall_Coverage isCreateVisible
      Initiative_Name}`,
    'PAd/GetPADPendingList': 'PendingList{Request_Code Territory_Code title Initiative_Name}',
    'PAd/GetPADHistroyList': `
      HistoryList{Request_Code Location_Code Location_Name Date_Of_PAD Crop Product_Code Farmer_Count
      Total_Acres Status Created_By Initiative_Name}`,
    'PAD/GetPADHistroyFile': 'URL',
    'PAD/GetInitiativeListForHeatmap': 'Initiative_List{Initiative_Name}',
    'PAD/GetPadHeatMap': `${axes} +Cells{pct X_Axis_Id Y_Axis_Id} X_Axis Y_Axis`,
    'PAD/Get_PAD_DrillDown': `
      +ListArr{X_Axis_Name Y_Axis_Name X_Axis_Id Y_Axis_Id Pad_Actual Pad_Target Brenvik_Mi Potential_Sales
      Sales Liq_Conversion Acrage Conversion Pad_Target_Pct Brenvik_Mi_Pct Sales_Pct Liquidity_Pct}`,
    'PAD/GetPADDrilldownFile': 'URL',
  },
  'src/features/reports': {
    'SalesPerformance/GetPerformance': `
      +Forecast{Label Value} +AOPB{Label Value} +Actual_Sales{Label Value} +LFY_Actual_Sales{Label Value}
      +Actual_Collections{Label Value} +Target_Collections{Label Value} +LFY_Actual_Collections{Label Value}
      +Returns{Label Value} +Target_Returns{Label Value} +LFY_Returns{Label Value} Sales_Pct AOPB_Total
      Actual_Sales_Total Collections_Pct Target_Collections_Total Actual_Collections_Total Returns_Pct
      Returns_Total Gross_Sales_Total`,
    'ProductPerformance/GetPerformance': each(
      '+AOPB_Qty +Sales_Qty +AOPB_Value +Sales_Value +Forecast +AOPB +Actual_Sales +LFY_Actual_Sales',
      'Label Value',
    ),
    'AccountSummary/GetPerformance':
      '+OverDues{Label Value} +NonDues{Label Value} OS_Total OverDues_Total NonDues_Total',
    'CustomerTrendReport/GetPerformance': `
      +AOPB{Label Value} +Actual_Sales{Label Value} +LFY_Actual_Sales{Label Value} +Returns{Label Value}
      +LFY_Returns{Label Value} +Actual_Collections{Label Value} +LFY_Actual_Collections{Label Value}
      AOPB_Total Actual_Sales_Total LFY_Actual_Sales_Total Actual_Collections_Total AOPB_Percent
      LFY_Actual_Sales_Percent Customer_Trend_Sales_Report{Status +From_Date +To_Date}`,
    'CustomerTrendReport/GenrateCustomerTrendReport': 'Status +From_Date +To_Date',
    'OrderTracking/GetOrderTracking': `
      CustomerMaterialArr{Customer_Code Customer_Name Material_Name Sales_So_Number Created_Date Invoice_No
      Invoice_Date Qty Order_Status_Id Status_Id Status} Status{+Count Qty Status_Id Status}`,
    'OrderTracking/GetOrderStatus': 'StatusArr{Status_Id Status}',
    'OrderTracking/GetOrderTrackingFile': 'URL',
  },
  'src/features/returns': {
    'SalesReturn/RequestSummary': `
      CategoryName +Count CategoryDetail{*{BlockDetail{+Request_Code +Customer_Code ToCustomerCode
      ToCustomerName}}}`,
    'SalesReturn/ViewPlannedInvoice': `+Invoice_List{${invoice}} +Customer_Code`,
    'SalesReturn/ViewRejectInvoice': `+Invoice_List{${invoice}} +Customer_Code`,
    'SalesReturn/InvoiceBatchDetail': `+ReasonDescription{ID Description} ${returned}`,
    'SalesReturn/ViewApproval': `ReasonDescription{ID Description} ${returned}`,
    'SalesReturn/ViewSalesDetail': '+Trend{Month Quantity Value}',
    'SalesReturn/GetBatchData': `
      Batch_Qty Batch_Value GST Default_Freight BatchCondition{Name Return_Value Proposed_Penalty_Unit
      Policy_Penalty Proposed_Penalty Penalty_Value attachArray{Attachment Extension}}`,
    'SalesReturn/InvoiceList': `Customer_Code Customer_Name Invoice_List{${invoice}}`,
  },
  'src/filters': {
    'Filters/GetFilters': `
      Location{Z_Id Z_Title S_Id S_Title R_Id R_Title T_Id T_Title MT_Id MT_Title D_Id D_Title D_Vessa_Id}
      AllState{S_Id S_Title GST_S_Id}`,
    'Filters/GetProductCategory': 'ProductCategoryCollection{PC_Code PC_Name}',
    'Filters/GetProductGroup': 'ProductGroupCollection{PG_Code PG_Name}',
    'filters/GetProductByProductCategory': 'Products{Product_Code Product_Name}',
    'filters/GetProductMaterialByLOB_PG': 'PM{Material_Code Material_Name}',
    'Filters/GetMaterialNameByProductCode': 'PM{Material_Code Material_Name}',
  },
}
