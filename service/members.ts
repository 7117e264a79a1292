// The members that the maker's service is known to send, beside the paths that answer with them. The application must
// be whole with these alone: whatever else a contract has is ours, and optional there.
//
// `Stock{Code Qty}` is a record, or a list of records, with two members; `*` stands for any name. A `+` marks what is
// ours all the same, because a screen is nothing without it. What isn't listed here has no name but the contract's.

const approvers =
  'Approval_Heirarchy{Approver_Name Approver_Level Approver_Role Status Status_Desc Approved_Date}'
/**
 * Three names with no record around them, so the text fits a whole answer as well as the inside of
 * a record. Four enforcer paths use it bare: two for the forecast, one for liquidity tracking, one
 * for sales orders. The notification alert puts it inside three records, where
 * +Forecast{${notice}} becomes +Forecast{Status Msg_Type Msg}: the mark falls on Forecast alone,
 * and the inner names still count as the service's. A name added here is claimed for all five
 * paths at once, so it belongs here only if each of them sends it.
 */
const notice = 'Status Msg_Type Msg'
/**
 * Shared by DispatchPlanning/GetHeatMap and PAD/GetPadHeatMap. The cells are left to each path
 * because they differ: the first lists Pct, Supply, RFC and Stock, the second a lowercase pct, and
 * names are matched with their case. X_Axis and Y_Axis, which both paths list after the cells, are
 * members of their own beside these two label records. The labels carry no mark while Cells does
 * in both places, so Cells counts as ours and the labels as sent.
 */
const axes = 'X_Axis_Labels{Id Title} Y_Axis_Labels{Id Title}'
/**
 * The text has to begin with the record's name, with no space or line break before it, because two
 * paths put a mark directly in front of the placeholder. In SalesReturn/ViewPlannedInvoice,
 * +${invoices} becomes +Invoice_List{Invoice_Number ...}, so the mark falls on Invoice_List and
 * not on the names inside. Another name placed before Invoice_List would take the mark from it.
 * SalesReturn/InvoiceList uses the same text unmarked after two customer names, so there the list
 * counts as sent by the service. That is why the mark stands at the place of use and not in here.
 */
const invoices =
  'Invoice_List{Invoice_Number Invoice_Date Invoice_Amount Status_Code Status_Remark Manual_Flag}'
/**
 * Serves the four EnhanceCL paths that deal with a request. Three have these names at the top of
 * the answer, while UpdateRequestForm has them inside Customer, so the text carries no outer
 * record of its own. Everything here is also in the longer list for EnhanceCLNew below, but
 * neither is built from the other: a name that both should have must be written in both.
 * EnhanceCLNew/GetRequestForm lies between the two, with these names plus New_Exposure_Max_CrLimit
 * and New_Exposure_Max_CrLimit_Pct, and is written out in full at its path. There are no approvers
 * here, so a contract for these paths can't require them.
 */
const limitForm = `
  Customer_AOPB Current_Limit Current_Limit_Pct Customer_Current_Enhance_Till_Date
  Customer_Proposed_CL_Enhance_Till Customer_Enhance_CL_Justification Customer_New_AOP
  Customer_Proposed_CL_Amt Customer_Proposed_CL_Pct Increase_AOPB_Amt Increase_AOPB_Pct Increase_CL_Amt
  Increase_CL_Pct FlagToShowBaselineCL Baseline_CL Exposure_Max_CrLimit Request_Code Customer_Code
  Customer_Name Overall_Status CheckApprover`
/**
 * Used by EnhanceCLNew for a completed form, for the details and, inside Customer, for an update.
 * The approvers are filled in when this line runs, so their constant has to be declared above it.
 * Attachments has five groups, each with its own marked Image_Path and Extension: the groups count
 * as sent, the two names in them as ours. The comparison meets Image_Path five times for one path,
 * but as it keeps the bare name, a single mention in the page beside that path covers all five.
 */
const limit = `
  Customer_AOPB Current_Limit Current_Limit_Pct Customer_Current_Enhance_Till_Date
  Customer_Proposed_CL_Enhance_Till Customer_Enhance_CL_Justification Customer_New_AOP
  Customer_Proposed_CL_Amt Customer_Proposed_CL_Pct Increase_AOPB_Amt Increase_AOPB_Pct Increase_CL_Amt
  Increase_CL_Pct FlagToShowBaselineCL Baseline_CL Exposure_Max_CrLimit New_Exposure_Max_CrLimit
  New_Exposure_Max_CrLimit_Pct Is_Increase Default_Customer_New_AOP Default_Customer_Proposed_CL_Amt
  Default_New_Exposure_Max_CrLimit Request_Code Customer_Code Customer_Name Overall_Status Remarks
  Hold_Status Reason_To_Hold CheckApprover ${approvers} last_remarks Financial_Year Turnover Networth
  Attachments{Security_Cheques{+Image_Path +Extension} Financials{+Image_Path +Extension}
  Personal_Guarantee{+Image_Path +Extension} Customer_History{+Image_Path +Extension} Others{+Image_Path
  +Extension}}`
/**
 * Four paths of UnblockCustomer use this as it stands, and the same four of UnblockCustomerNew add
 * AttachmentArr{Image_Path Extension} behind it. That works because the approvers at the end close
 * their own brace: what follows is a neighbour of Approval_Heirarchy, not a member of it. The
 * attachment names bear no mark here, unlike those of the credit limit, so they count as sent. The
 * update answers with these names at its top too, where the credit limit's update wraps its names
 * in Customer.
 */
const unblocking = `
  Overdue_Flag OD_Aging_Days Reason_For_Block Customer_Unblock_Justification Unblock_Till Request_Code
  Customer_Code Customer_Name Overall_Status CheckApprover ${approvers}`
/**
 * The inside of Material_Detail, for ForecastPLanning_atProductLevel/GetPlannedMaterial and for
 * the PlannedMaterial part of the offline data. Only this inside is shared: the names around it,
 * from Overall_Status to NNNLY_Sales_Value, are written out in both places, so a change there has
 * to be made twice. The list is shorter than the materials of the approval paths and differs in
 * details that are easy to fill in by mistake. It has NIs_RPR but no NNIs_RPR, and no
 * Material_Name, so a contract that has one of these here must keep it optional or the comparison
 * reports it as missing.
 */
const plannedSku = `
  Conversion_Factor Product_Code Is_Forecasted NPrice NNPrice NAOPB_Qty NNAOPB_Qty NSales_Qty NNSales_Qty
  NAOPB_Value NNAOPB_Value NLY_Sales_Value NNLY_Sales_Value NIs_RPR Material_Code NForecast_Qty1
  NForecast_Qty2 NNForecast_Qty NAdhoc_Qty NNNForecast_Qty NNNAOPB_Qty NNNSales_Qty`
/**
 * Everything sits inside Material_Data, so that is the only name at the top. Two ForecastPLanning
 * paths answer with it directly, and the offline data holds it inside MaterialDetail. Case
 * matters: YTD and Previous_Month have AOPB_Qty, Current_Month has AOPB_QTY. Were the last one
 * written like the others while the contract kept its capitals, the test would report
 * ForecastPLanning/GetUnPlannedProductDetail Material_Data Current_Month AOPB_Qty as unknown.
 * Material_Code stands twice on purpose of the nesting, once beside Material_Info and once in it;
 * each level is compared separately, so neither stands in for the other.
 */
const skuDetails = `
  Material_Data{Material_Code Material_Info{RPR_MATERIAL_FLAG Conversion_Factor Forecast_Qty Sales_Outlook
  Value_on_NRV Business_Outlook Material_Code Material_Name Product_Code} YTD{AOPB_Qty}
  Previous_Month{AOPB_Qty} Current_Month{Target_AOPB_Achievement_Percent AOPB_QTY Month}
  Current_Month_Prev_Year{Sales_Qty} Overall_Status_Flag Material_Scheme_Info}`
/**
 * Shared by SalesReturn/InvoiceBatchDetail and SalesReturn/ViewApproval. The nesting carries the
 * meaning: the approvers are placed inside InvoiceDetail, so each invoice line has its own, and
 * the answer has none at its top. The two braces after Feasibility_Flag close BatchDetail and then
 * InvoiceDetail, which leaves Customer_Code at the top beside Parent_Request_Code. Request_Code,
 * by contrast, belongs to the invoice line. Return_Qty is listed for the line and again for its
 * batches, as two separate members. Moving a brace changes the place of every name after it, and
 * the comparison would then look for them at the wrong level.
 */
const returned = `
  Parent_Request_Code ReasonDescription{ID Description} InvoiceDetail{Request_Code Material_Code
  Invoice_Number Return_Reason_Desc Return_Reason Return_Qty Status Reason_For_Reject Is_Ret_Requestor
  Is_Material_Received MaterialReceivedStatus{Material_Received_Remarks} ${approvers}
  BatchDetail{Line_Item_Number Batch_Number Batch_Expiry Batch_Quantity Return_Qty Feasibility_Flag}}
  Customer_Code`
/**
 * Used at two depths. IncentivePerformance/findAll and ResetIncentiveGoal have these names at the
 * top of the answer, GetMyPerformance and GetMemberPerformance in MyPerformanceArr. The same fault
 * in a contract is therefore reported under different places, such as IncentivePerformance/findAll
 * Trend and IncentivePerformance/GetMyPerformance MyPerformanceArr Trend. The last name is
 * AcheivedPercentage, and the first two paths add Acheived_Percentage after it: these are two
 * members, and the spelling of both has to stay as the contracts have it. The names ending in Val
 * that the array adds are likewise separate from those here without that ending.
 */
const monthIncentive = `
  Month Employee_Name Region_Territory Cluster_Name Cluster_Level NCV P_Factor P_Factor_impact
  SlabAndWorkingArr{Slab_Title Slab_Name Slab_Level Slab_Rate} Collection_Incentive_Calculation
  AI_Collection_Incentive_Calculation Impact_Due_To_OD_Calculation P_Factor_Calculation ODColor ODIcon
  Trend Manual Target_Collection Actual_Collection SS_Collection AE_Collection Seed_Collection
  AI_Collection OD Collection_Incentive AI_Collection_Incentive ODImpact Total_Incentive
  AcheivedPercentage`
/**
 * The whole order, as IBOrder/GetOrderDetails_New, SaveOrder and IBSplitOrder answer with it. Cart
 * runs up to the double brace after Depot_Stock; from Deleted on, the names are at the top again.
 * The order and the entries of Order_Detail_List have REQUEST_CODE while a cart line has
 * Request_Code, and Overall_Status occurs at all three levels, so check the level before changing
 * either. Price is the one marked name: the contract may require it, and the page must name it
 * beside each of the three paths. Its neighbours in the cart count as sent.
 */
const ibOrder = `
  Customer_Code Order_Reference_No PO_Date SO_Request_Date Expected_Delivery_Date Freight Payment_Terms
  Shipping_Code TermsShipment Available_CL AttachmentArr{Attachment Extension} AttachmentLength
  Cart{Request_Code Qty +Price Total_Order_Price PriceVsApprovedNRV Delivery_Request_Date
  Requestor_Remarks Dispatch_Type IsOpportunity DispatchScheduleDetail{Dispatch_Date Qty}
  Order_Detail_List{Depot_Name Sap_Info Mat_UID Is_Detail Is_SendToSap Overall_Status Sap_SO
  Immediate_Date REQUEST_CODE Item_Qty Item_Value Dispatch_Date IsOpportunity IsSplited}
  Submitted_Records{Sap_SO Dispatch_Location Item_Qty Item_Value} Balance_Qty Is_Short_Closed
  Overall_Status Order_Status Sales_So_Number Bill_Doc_No SAP_REMARKS Material_Code Material_Name
  DepotList{Depot_Name Depot_Stock}} Deleted Currency_Type REQUEST_CODE Overall_Status CheckApprover
  ${approvers}`

/**
 * Keys are compared as exact text, so their uneven case and spelling must stay: PAD and PAd,
 * Filters and filters, ForecastPLanning, GetPADHistroyList. A key that matches no contract has its
 * outermost names reported as unknown. A path can stand here once, since TypeScript rejects a
 * repeated key in an object literal. The values tell names and nesting but no types, and nothing
 * says whether an answer is a record or a list: StockCheck/GetOldStock is just Material_Name.
 * Shared texts are expanded as the module loads, so an edit above changes every path that uses it.
 */
export const members = {
  // collection
  'CollectionPlan/GetNotificationAlert': `+Forecast{${notice}} +Collection{${notice}} +LiqTracking{${notice}}`,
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

  // credit
  'EnhanceCLNew/RequesterSummary':
    'CategoryName Count +CategoryDetail{Request_Code Customer_Name Created_Date Status_Desc}',
  'EnhanceCLNew/GetRequestForm': `
    Customer_AOPB Current_Limit Current_Limit_Pct Customer_Current_Enhance_Till_Date
    Customer_Proposed_CL_Enhance_Till Customer_Enhance_CL_Justification Customer_New_AOP
    Customer_Proposed_CL_Amt Customer_Proposed_CL_Pct Increase_AOPB_Amt Increase_AOPB_Pct Increase_CL_Amt
    Increase_CL_Pct FlagToShowBaselineCL Baseline_CL Exposure_Max_CrLimit New_Exposure_Max_CrLimit
    New_Exposure_Max_CrLimit_Pct Request_Code Customer_Code Customer_Name Overall_Status CheckApprover`,
  'EnhanceCLNew/GetRequestFormCompleted': `${limit}`,
  'EnhanceCLNew/GetRequestDetails': `${limit}`,
  'EnhanceCLNew/UpdateRequestForm': `Customer{${limit}}`,
  'EnhanceCL/RequesterSummary': `
    +MyPending{Request_Code Customer_Name} +Processing{Request_Code Customer_Name} +Completed{Request_Code
    Customer_Name} +Unprocessed{Request_Code Customer_Name}`,
  'EnhanceCL/GetRequestForm': `${limitForm}`,
  'EnhanceCL/GetRequestFormCompleted': `${limitForm}`,
  'EnhanceCL/GetRequestDetails': `${limitForm}`,
  'EnhanceCL/UpdateRequestForm': `Customer{${limitForm}}`,
  'UnblockCustomerNew/RequesterSummary':
    'CategoryName +Count +CategoryDetail{Request_Code Customer_Name Status_Desc}',
  'UnblockCustomerNew/GetRequestForm': `${unblocking} AttachmentArr{Image_Path Extension}`,
  'UnblockCustomerNew/GetRequestFormCompleted': `${unblocking} AttachmentArr{Image_Path Extension}`,
  'UnblockCustomer/GetRequestForm': `${unblocking}`,
  'UnblockCustomer/GetRequestFormCompleted': `${unblocking}`,
  'UnblockCustomerNew/GetRequestDetails': `${unblocking} AttachmentArr{Image_Path Extension}`,
  'UnblockCustomer/GetRequestDetails': `${unblocking}`,
  'UnblockCustomerNew/UpdateRequestForm': `${unblocking} AttachmentArr{Image_Path Extension}`,
  'UnblockCustomer/UpdateRequestForm': `${unblocking}`,

  // customers
  'Customer/GetCustomerList': `
    CustomerCollection{Customer_Code Customer_Name City Territory_Name gstNo IsVerified GST_S_Id OS
    Customer_OD Customer_LOB Blocked Allow_Blocked_Cust_For_New_Order}`,
  'Customer/GetCustomerListModuleWise': `
    CustomerCollection{Customer_Code Customer_Name City Territory_Name gstNo IsVerified GST_S_Id OS
    Customer_OD Customer_LOB Blocked Allow_Blocked_Cust_For_New_Order}`,
  'Customer/GetCustomerListModuleWiseAdvBiling': `
    CustomerCollection{Customer_Code Customer_Name City Territory_Name gstNo IsVerified GST_S_Id OS
    Customer_OD Customer_LOB Blocked Allow_Blocked_Cust_For_New_Order IsCustomerInException AdvFlag}`,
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
  'NewCustomer/RequesterSummary': `
    +MyPending{Request_Code} +Completed{Request_Code} +InProgress{Request_Code} +UnActioned{Request_Code}
    +Actioned{Request_Code} +Rejected{Request_Code}`,
  'NewCustomer/GetRequestDetails': `
    imageList{title description data} ${approvers} Request_Code Exposure_Max_CrLimit
    Projected_Annual_Turnover Proposed_Max_Credit_Limit`,
  'NewCustomer/GetCustomerDocument': 'IMAGE',

  // dashboard
  'Dashboard/GetDashboard': `
    ValueLabel YTD{Main{Main_Sales_AOPB_Pct Main_Sales_AOPB_Amt Main_Sales_Actual_Amt
    Main_Sales_Forecast_Pct Main_Sales_Forecast_Amt Main_Returns_Pct Main_Returns_Target_Amt
    Main_Returns_Actual_Amt Main_Collections_Pct Main_Collections_Target_Amt Main_Collections_Actual_Amt
    Main_NewCustomer_Pct Main_NewCustomer_Target_Amt Main_NewCustomer_Actual_Amt Main_DSO_Amt
    Main_Dues_Pct Main_Dues_OS_Amt Main_Dues_OD_Amt}} MTD{Main{Main_Sales_AOPB_Pct Main_Sales_AOPB_Amt
    Main_Sales_Actual_Amt Main_Sales_Forecast_Pct Main_Sales_Forecast_Amt Main_Returns_Pct
    Main_Returns_Target_Amt Main_Returns_Actual_Amt Main_Collections_Pct Main_Collections_Target_Amt
    Main_Collections_Actual_Amt Main_NewCustomer_Pct Main_NewCustomer_Target_Amt
    Main_NewCustomer_Actual_Amt Main_DSO_Amt Main_Dues_Pct Main_Dues_OS_Amt Main_Dues_OD_Amt}}`,

  // dispatch/availability
  'DispatchPlanning/GetHeatMap': `${axes} +Cells{Pct Supply RFC Stock X_Axis_Id Y_Axis_Id} X_Axis Y_Axis LocationType`,
  'DispatchPlanning/Get_X_Axis_DrillDown': `
    ListArr{StockOutDays X_Axis_Name Y_Axis_Name X_Axis_Id Y_Axis_Id Stock Sales Supply RFC
    Balance_Pending SalesPct SupplyPct StockOutPct BalancePendingPct}`,
  'DispatchPlanning/Get_Y_Axis_DrillDown': `
    ListArr{StockOutDays X_Axis_Name Y_Axis_Name X_Axis_Id Y_Axis_Id Stock Sales Supply RFC
    Balance_Pending SalesPct SupplyPct StockOutPct BalancePendingPct}`,
  'DispatchPlanning/GetHeatMapFile': 'URL',

  // dispatch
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
    Depot_Limit_Capacity_Status_Flag Depot_Limit_Capacity_Status In_Transit{Truck_Title Transit_Start_Date
    ETA Delivery_Date Week_Title Week_Days_Title Source_Depot_Code Destination_Depot_Code
    Planned_Lead_Time Actual_Lead_Time Transit_Doc_Number Materials{Material_Code Material_Name}
    DepotMaterailBreakUp{*}} Delivered{Truck_Title Transit_Start_Date ETA Delivery_Date Week_Title
    Week_Days_Title Source_Depot_Code Destination_Depot_Code Planned_Lead_Time Actual_Lead_Time
    Transit_Doc_Number Materials{Material_Code Material_Name} DepotMaterailBreakUp{*}}
    Overall{Material_Code Material_Name Information Dispatched WDP_ZWA WDP_Addin_priority Month_Pendency
    WDP_ZWA_Pct WDP_Addin_priority_Pct Month_Pendency_Pct}`,
  'DispatchPlanning/GetDispatchFile': 'URL',
  'DispatchPlanning/GetDepotUtilizationFile': 'URL',

  // drilldown
  'ProvisionalDiscount/GetPDSummary': `
    +Rows{Title Code Value_Data{Title Value Percentage}} +Totals{Title Value Percentage}
    Category_List{PC_Code PC_Desc}`,
  'ProvisionalDiscount/GetPDSummary_Excel': 'URL',

  // forecast/adhoc/entry
  'ForecastPLanning_atProductLevel/GetMaterialDetailAdhoc': `
    Current_Month Current_Year Request_Code Territory_Code Territory_Name Material_Details{Material_Name
    Conversion_Factor NProduct_Forecast_Qty NNProduct_Forecast_Qty NValue_On_NRV NNValue_On_NRV NIs_Scheme
    NNIs_Scheme NMonth NNMonth CMonth CYear LYear NYear NNYear NNNMonth NNNYear CAOPB_Qty CSales_Qty
    YTD_AOPB_Qty YTD_Sales_Qty NScheme NNScheme NPrice NNPrice NAOPB_Qty NNAOPB_Qty NSales_Qty NNSales_Qty
    NRPR_Color_Code NNRPR_Color_Code CRPR_Color_Code NNNRPR_Color_Code Material_Code NForecast_Qty1
    NForecast_Qty2 NNForecast_Qty NNNForecast_Qty NNNAOPB_Qty NNNSales_Qty}`,

  // forecast/approval
  'ForecastPLanning_atProductLevel/RequestSummary_Details': `
    Material_Detail{Location_Code Location_Name NOverall_Status NNOverall_Status Reject_Reason
    +Location_Wise_Materials{Material_Name Conversion_Factor Product_Code Product_Name Category_Code
    Category_Name LOB_Code Is_Forecasted Is_Overall NPrice NNPrice NAOPB_Qty NNAOPB_Qty NSales_Qty
    NNSales_Qty NAOPB_Value NNAOPB_Value NLY_Sales_Value NNLY_Sales_Value NIs_RPR NNIs_RPR NRPR_Color_Code
    NNRPR_Color_Code Material_Code NForecast_Qty1 NForecast_Qty2 NNForecast_Qty NAdhoc_Qty NNNForecast_Qty
    NNNPrice NNNAOPB_Qty NNNSales_Qty NNNAOPB_Value NNNLY_Sales_Value} NAOPB_Value NNAOPB_Value
    NLY_Sales_Value NNLY_Sales_Value NForecast_Value NNForecast_Value NFC_vs_AOPB_Percent
    NNFC_vs_AOPB_Percent NFC_vs_LY_Sales_Percent NNFC_vs_LY_Sales_Percent} Allow_Approval Overall_Status
    Location_Info{Location_Name Overall_Status Reject_Reason Is_Parent} +Overall_Materials{Material_Name
    Conversion_Factor Product_Code Product_Name Category_Code Category_Name LOB_Code Is_Forecasted
    Is_Overall NPrice NNPrice NAOPB_Qty NNAOPB_Qty NSales_Qty NNSales_Qty NAOPB_Value NNAOPB_Value
    NLY_Sales_Value NNLY_Sales_Value NIs_RPR NNIs_RPR NRPR_Color_Code NNRPR_Color_Code Material_Code
    NForecast_Qty1 NForecast_Qty2 NNForecast_Qty NAdhoc_Qty NNNForecast_Qty NNNPrice NNNAOPB_Qty
    NNNSales_Qty NNNAOPB_Value NNNLY_Sales_Value}`,
  'ForecastPLanning_atProductLevel/RequestSummary_Details_Excel': 'URL',
  'ForecastPLanning_atProductLevel/RequestSummaryAdhoc_Details': `
    Material_Detail{Location_Code Location_Name NOverall_Status NNOverall_Status NOverall_Status_Adhoc
    Reject_Reason +Location_Wise_Materials{Material_Name Conversion_Factor Product_Code Product_Name
    Category_Code Category_Name LOB_Code Is_Forecasted Is_Overall NPrice NNPrice NAOPB_Qty NNAOPB_Qty
    NSales_Qty NNSales_Qty NAOPB_Value NNAOPB_Value NLY_Sales_Value NNLY_Sales_Value NIs_RPR NNIs_RPR
    NRPR_Color_Code NNRPR_Color_Code Material_Code NForecast_Qty1 NForecast_Qty2 NNForecast_Qty NAdhoc_Qty
    NNNForecast_Qty NNNPrice NNNAOPB_Qty NNNSales_Qty NNNAOPB_Value NNNLY_Sales_Value} NAOPB_Value
    NNAOPB_Value NLY_Sales_Value NNLY_Sales_Value NForecast_Value NNForecast_Value NFC_vs_AOPB_Percent
    NNFC_vs_AOPB_Percent NFC_vs_LY_Sales_Percent NNFC_vs_LY_Sales_Percent} Allow_Approval
    Allow_Approval_Adhoc Overall_Status Location_Info{Location_Name Overall_Status Reject_Reason
    Is_Parent} +Overall_Materials{Material_Name Conversion_Factor Product_Code Product_Name Category_Code
    Category_Name LOB_Code Is_Forecasted Is_Overall NPrice NNPrice NAOPB_Qty NNAOPB_Qty NSales_Qty
    NNSales_Qty NAOPB_Value NNAOPB_Value NLY_Sales_Value NNLY_Sales_Value NIs_RPR NNIs_RPR NRPR_Color_Code
    NNRPR_Color_Code Material_Code NForecast_Qty1 NForecast_Qty2 NNForecast_Qty NAdhoc_Qty NNNForecast_Qty
    NNNPrice NNNAOPB_Qty NNNSales_Qty NNNAOPB_Value NNNLY_Sales_Value}`,

  // forecast
  'ForecastPLanning_atProductLevel/FCEnforcer': `${notice}`,
  'ForecastPLanning_atProductLevel/GetPlannedProduct': `
    Product_Details{Product_Code Product_Name Category_Code Is_Forecasted Is_Overall NPrice NNPrice
    NAOPB_Qty NNAOPB_Qty NSales_Qty NNSales_Qty NAOPB_Value NNAOPB_Value NLY_Sales_Value NNLY_Sales_Value
    NForecast_Qty NNForecast_Qty} Territory_Name Request_Code NMonth NNMonth NNNMonth Territory_Code Month
    Year NAOPB_Value NNAOPB_Value NLY_Sales_Value NNLY_Sales_Value NNNAOPB_Value NNNLY_Sales_Value`,
  'ForecastPLanning_atProductLevel/GetPlannedMaterial': `
    Overall_Status Reopen_Flag Total_Material Total_RPR_Material Total_Planned_Material
    Total_Planned_RPR_Material Location_Info{Location_Name Overall_Status Reject_Reason}
    Material_Detail{${plannedSku}} Territory_Name Request_Code NMonth NNMonth NNNMonth Territory_Code
    Month Year NAOPB_Value NNAOPB_Value NLY_Sales_Value NNLY_Sales_Value NNNAOPB_Value NNNLY_Sales_Value`,
  'ForecastPLanning_atProductLevel/GetProductList': 'Product_Details{Product_Code Scheme}',
  'ForecastPLanning_atProductLevel/GetMaterialList': `
    Current_Month Current_Year Request_Code Product_Details{Product_Code Product_Name Forecast_Qty
    Material_List{Material_Code Material_Name Category Is_RPR RPR_Color_Code Is_Scheme Scheme AOPB_Qty
    Is_Planned} Category Is_RPR RPR_Color_Code Is_Scheme Scheme AOPB_Qty Is_Planned}`,
  'ForecastPLanning_atProductLevel/GetProductDetail': `
    Product_Details{Material_Scheme_Info NMonth NNMonth CAOPB_Qty CSales_Qty YTD_AOPB_Qty YTD_Sales_Qty
    NScheme NPrice NNPrice NAOPB_Qty NNAOPB_Qty NSales_Qty NNSales_Qty Product_Code NForecast_Qty
    NNForecast_Qty}`,
  'ForecastPLanning_atProductLevel/GetMaterialDetail': `
    Current_Month Current_Year Request_Code Territory_Code Territory_Name Material_Details{Material_Name
    Conversion_Factor NProduct_Forecast_Qty NNProduct_Forecast_Qty NValue_On_NRV NNValue_On_NRV NIs_Scheme
    NNIs_Scheme NMonth NNMonth CMonth CYear LYear NYear NNYear NNNMonth NNNYear CAOPB_Qty CSales_Qty
    YTD_AOPB_Qty YTD_Sales_Qty NScheme NNScheme NPrice NNPrice NAOPB_Qty NNAOPB_Qty NSales_Qty NNSales_Qty
    NRPR_Color_Code NNRPR_Color_Code CRPR_Color_Code NNNRPR_Color_Code Material_Code NForecast_Qty1
    NForecast_Qty2 NNForecast_Qty NNNForecast_Qty NNNAOPB_Qty NNNSales_Qty}`,
  'ForecastPLanning_atProductLevel/GetForecastOfflineData': `
    ProductList{Product_Details{Product_Code Scheme}} ProductDetail{Product_Details{Material_Scheme_Info
    NMonth NNMonth CAOPB_Qty CSales_Qty YTD_AOPB_Qty YTD_Sales_Qty NScheme NPrice NNPrice NAOPB_Qty
    NNAOPB_Qty NSales_Qty NNSales_Qty Product_Code NForecast_Qty NNForecast_Qty}}
    PlannedProduct{Product_Details{Product_Code Product_Name Category_Code Is_Forecasted Is_Overall NPrice
    NNPrice NAOPB_Qty NNAOPB_Qty NSales_Qty NNSales_Qty NAOPB_Value NNAOPB_Value NLY_Sales_Value
    NNLY_Sales_Value NForecast_Qty NNForecast_Qty} Territory_Name Request_Code NMonth NNMonth NNNMonth
    Territory_Code Month Year NAOPB_Value NNAOPB_Value NLY_Sales_Value NNLY_Sales_Value NNNAOPB_Value
    NNNLY_Sales_Value} MaterialList{Current_Month Current_Year Request_Code Product_Details{Product_Code
    Product_Name Forecast_Qty Material_List{Material_Code Material_Name Category Is_RPR RPR_Color_Code
    Is_Scheme Scheme AOPB_Qty Is_Planned} Category Is_RPR RPR_Color_Code Is_Scheme Scheme AOPB_Qty
    Is_Planned}} MaterialDetail{Current_Month Current_Year Request_Code Territory_Code Territory_Name
    Material_Details{Material_Name Conversion_Factor NProduct_Forecast_Qty NNProduct_Forecast_Qty
    NValue_On_NRV NNValue_On_NRV NIs_Scheme NNIs_Scheme NMonth NNMonth CMonth CYear LYear NYear NNYear
    NNNMonth NNNYear CAOPB_Qty CSales_Qty YTD_AOPB_Qty YTD_Sales_Qty NScheme NNScheme NPrice NNPrice
    NAOPB_Qty NNAOPB_Qty NSales_Qty NNSales_Qty NRPR_Color_Code NNRPR_Color_Code CRPR_Color_Code
    NNNRPR_Color_Code Material_Code NForecast_Qty1 NForecast_Qty2 NNForecast_Qty NNNForecast_Qty
    NNNAOPB_Qty NNNSales_Qty}} PlannedMaterial{Overall_Status Reopen_Flag Total_Material
    Total_RPR_Material Total_Planned_Material Total_Planned_RPR_Material Location_Info{Location_Name
    Overall_Status Reject_Reason} Material_Detail{${plannedSku}} Territory_Name Request_Code NMonth
    NNMonth NNNMonth Territory_Code Month Year NAOPB_Value NNAOPB_Value NLY_Sales_Value NNLY_Sales_Value
    NNNAOPB_Value NNNLY_Sales_Value}`,
  'ForecastPLanning_atProductLevel/GetPlannedProductDetail_Excel': 'URL',
  'ForecastPLanning_atProductLevel/GetPlannedMaterial_Excel': 'URL',

  // forecast/first
  'ForecastPLanning/FCEnforcer': `${notice}`,
  'ForecastPLanning/RequestSummary': `
    Reopen_Flag Reopen_Month Reopen_Year Current_Month Current_Year MyPending{Territory_Code Loc_Code
    Loc_Type Month Year} Completed{Territory_Code Loc_Code Loc_Type Month Year} InProgress{Territory_Code
    Loc_Code Loc_Type Month Year} Error{Territory_Code Loc_Code Loc_Type Month Year}`,
  'ForecastPLanning/RequestSummary_Details': `
    Data{Location_Code Comment Overall_Status Location_Wise_Materials{+Material_Product_Name AOPB_Percent
    Aopb_Nrv_Qty} Location_Name} Current_Month Current_Year Location_Info{Is_Parent Location_Name
    Location_Status Location_Comment} Allow_Approval`,
  'ForecastPLanning/RequestSummary_Details_Excel': 'URL',
  'ForecastPLanning/GetUnPlannedProductList':
    'Current_Month Products{Materials{Material_Code Aopb_Qty Material_Is_RMR Material_Scheme_Array}}',
  'ForecastPLanning/GetPlannedProductDetail': `
    Request_Code N_Month NN_Month C_Total_Forecast_NRV Location_Info{Location_Name Location_Status
    Location_Comment} Planned_Material_Data{Product_Name Sales_Qty AOPB_Percent Sales_Percent
    RPR_Product_Color_Code Sales_Outlook Conversion_Factor Product_Code Forecast_Qty Aopb_Qty}
    Territory_Code Month Year Overall_Status_Flag Approver_Level Reopen_Flag N_PCT NN_PCT
    N_Total_Forecast_NRV N_Total_AOPB_NRV NN_Total_Forecast_NRV NN_Total_AOPB_NRV`,
  'ForecastPLanning/GetPlannedProductDetail_Excel': 'URL',
  'ForecastPLanning/GetUnPlannedProductDetail': `${skuDetails}`,
  'ForecastPLanning/GetPlannedProductDetail_ToEdit': `${skuDetails}`,
  'ForecastPLanning/GetForecastOfflineData': `
    UnplannedProductList{Current_Month Products{Materials{Material_Code Aopb_Qty Material_Is_RMR
    Material_Scheme_Array}}} MaterialDetail{${skuDetails}} PlannedMaterial{Request_Code N_Month NN_Month
    C_Total_Forecast_NRV Location_Info{Location_Name Location_Status Location_Comment}
    Planned_Material_Data{Product_Name Sales_Qty AOPB_Percent Sales_Percent RPR_Product_Color_Code
    Sales_Outlook Conversion_Factor Product_Code Forecast_Qty Aopb_Qty} Territory_Code Month Year
    Overall_Status_Flag Approver_Level Reopen_Flag N_PCT NN_PCT N_Total_Forecast_NRV N_Total_AOPB_NRV
    NN_Total_Forecast_NRV NN_Total_AOPB_NRV}`,

  // forecast/summary
  'ForecastPLanning_atProductLevel/RequestSummary': `
    MyPending{Loc_Code Loc_Type Month Year} InProgress{Loc_Code Loc_Type Month Year}
    Completed{Forecast_Month Created_Date Loc_Code Loc_Type Month Year Pending_With_Emp_Name}
    Error{Loc_Code Loc_Type Month Year} Reopen_Flag Reopen_Month Reopen_Year Working_Month Working_Year`,
  'ForecastPLanning_atProductLevel/RequestSummaryAdhoc': `
    MyPending{Loc_Code Loc_Type Month Year} InProgress{Loc_Code Loc_Type Month Year}
    Completed{Forecast_Month Created_Date Loc_Code Loc_Type Month Year Pending_With_Emp_Name}
    Error{Loc_Code Loc_Type Month Year} Reopen_Flag Reopen_Month Reopen_Year Working_Month Working_Year`,
  'ForecastPLanning_atProductLevel/GetForecastCreator': 'Requestor',

  // heatmaps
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

  // incentives/annual
  'AnnualIncentive/getLYDSOData': 'DSO_Data{+Month Actual} Overall_Lfy_Dso Overall_Target_Dso',
  'AnnualIncentive/getGoalList': `
    Slab_Information{PAD{+Achieved_Point +Incentive +Additional_Point} BRENVIK{+Achieved_Point +Incentive
    +Additional_Point} DSO{+Achieved_Point +Incentive +Additional_Point}}`,
  'AnnualIncentive/getMyEarning': `
    MonthHierarchy{Month{Product{NetSaleValue PointsPerLac ProductCategory Name EarnedPoint TargetPoint
    AchievedPercentage} Name EarnedPoint TargetPoint AchievedPercentage} +MonthTotal{NetSaleValue
    PointsPerLac ProductCategory Name EarnedPoint TargetPoint AchievedPercentage}}
    ProductVicePoint{Product PointsPerLac GPL}`,
  'AnnualIncentive/getTeamEarningTotal': `
    MonthHierarchy{Month{Product{NetSaleValue PointsPerLac Name EarnedPoint TargetPoint} Name EarnedPoint
    TargetPoint} MonthTotal{NetSaleValue PointsPerLac Name EarnedPoint TargetPoint}}
    ProductVicePoint{Product PointsPerLac GPL}`,
  'AnnualIncentive/getTeamEarning': `
    Name EarnedPoint TargetPoint AchievedPercentage Month{Product{NetSaleValue PointsPerLac
    ProductCategory Name EarnedPoint TargetPoint AchievedPercentage} Name EarnedPoint TargetPoint
    AchievedPercentage} MonthTotal{NetSaleValue PointsPerLac ProductCategory Name EarnedPoint TargetPoint
    AchievedPercentage}`,
  'AnnualIncentive/downloadFileMyEarning': 'URL',
  'AnnualIncentive/downloadFileTeamEarning': 'URL',

  // incentives/monthly
  'IncentivePerformance/findAll': `
    SlabInfo{start end overall_incentive ss_incentive} OD_Impact_Percentage IsSetGoal TrendStatus
    ${monthIncentive} Acheived_Percentage`,
  'IncentivePerformance/ResetIncentiveGoal': `
    SlabInfo{start end overall_incentive ss_incentive} OD_Impact_Percentage IsSetGoal TrendStatus
    ${monthIncentive} Acheived_Percentage`,
  'IncentivePerformance/GetMyPerformance': `
    MyPerformanceArr{key MonthVal Collection_IncentiveVal AI_Collection_IncentiveVal ODImpactVal
    Total_IncentiveVal ${monthIncentive}}`,
  'IncentivePerformance/GetMemberPerformance': `
    MyPerformanceArr{key MonthVal Collection_IncentiveVal AI_Collection_IncentiveVal ODImpactVal
    Total_IncentiveVal ${monthIncentive}}`,
  'IncentivePerformance/GetTeamPerformanceDetail':
    'Filter_Role MyTeamPerformanceArr{Employee_Code Employee_Name Total_Incentive}',
  'IncentivePerformance/GetPeople': 'PeopleArr{P_Id P_Name}',

  // liquidity
  'LiquidityTracking/GetLiquidityReport': 'Total{*{Value}} Data{+Title +Code Value_Data{*{Value}}}',
  'LiquidityTracking/GetLTReport': 'Total{*{Value}} Data{+Title +Code Value_Data{*{Value}}}',
  'LiquidityTracking/GetLiquidityReport_Excel': 'URL',
  'LiquidityTracking/DownloadLiquidityReportWebExcel': 'URL StatusCode',

  // liquidity/tracker
  'LiquidityTracker/GetLiquidityTrackerList': `
    LiquidityTrackerFilter{+LIQUIDITY_TRACKER_ID +CUSTOMER_CODE +Customer_Name +MONTH_YEAR Territory_Name
    Region_Name State_Name}`,
  'LiquidityTracker/GetLiquidityTracker': `
    +LIQUIDITY_TRACKER_ID LiquidityTrackerArray{Product_ID Product_Name SS SOMOS EOMCS LSOM Sales
    Last_Stock DETAILS_UID Status} CUSTOMER_CODE RETAILER_ID MONTH_YEAR`,
  'LiquidityTracker/GetProductByPG': 'LiquidityTrackerProductList{Product_Code Product_Name}',

  // liquidity/tracking
  'LiquidityTracking/LQTEnforcer': `${notice}`,
  'LiquidityTracking/RequestSummary': `
    MyPending{Location_Code Location_Name Location_Type Tracking_Type Month Year} Completed{Location_Code
    Location_Name Location_Type Tracking_Type Month Year} InProgress{Location_Code Location_Name
    Location_Type Tracking_Type Month Year} Error{Location_Code Location_Name Location_Type Tracking_Type
    Month Year}`,
  'LiquidityTracking/GetTrackingList': `
    Customer_List{Customer_Code Customer_Name cust_lob_Code Is_Submitted} Product_List{Product_Code
    Product_Name PC_Code Lob_Code Is_Submitted} Overall_Status Request_Code`,
  'LiquidityTracking/GetStockDetail': `
    Tracking_List{Code Name} Product_List{Customer_Code Customer_Name Product_Code Product_Name PC_Code
    PC_Name Distributor_Stock Dealer_Stock L3_Price Opening_Stock Sales_Value} Customer_List{Customer_Code
    Customer_Name Product_Code Product_Name PC_Code PC_Name Distributor_Stock Dealer_Stock L3_Price
    Opening_Stock Sales_Value} Overall_Status LOB_Code PC_Code PC_Name`,
  'LiquidityTracking/GetCustomerProductDetail': `
    Tracking_List{Code Name} Product_List{Customer_Code Customer_Name Product_Code Product_Name PC_Code
    PC_Name Distributor_Stock Dealer_Stock L3_Price Opening_Stock Sales_Value} Customer_List{Customer_Code
    Customer_Name Product_Code Product_Name PC_Code PC_Name Distributor_Stock Dealer_Stock L3_Price
    Opening_Stock Sales_Value} Overall_Status LOB_Code PC_Code PC_Name`,
  'LiquidityTracking/GetApprovalDetail': `
    List{Location_Code Location_Name Status Reject_Reason Request_Code} Location_Code Location_Name
    Overall_Status Status Comment Location_Comment Location_Info{+Location_Name +Status} Month Year`,

  // market/brands
  'Competitor/SearchBrand': '+Brands{BrandId BrandName CompanyName}',
  'Competitor/GetCompanyByRegion': 'AllCompany{Company_Id Company_Name}',
  'Competitor/GetBrandByCompany': 'Brand_Id Brand_Name Competitor_Name',
  'Competitor/GetBrandByID': `
    Company Region RecommendedCrops Recommended_Crops_Id BRAND_IMAGE CompBrandDetails{Details_Uid Date
    Status CreditPrice Mrp_Per_Unit DiscountPrice PackingIn SchemeInfo StateVolume} +Company_Id BrandName
    ProductCategory TechnicalName Region_Code +Territory_Code RecommendedPest DosePerAcre
    FarmerPerAcreCost ConsumptionTime`,

  // market/complaints
  'NotifyConcern/GetComplaintType': 'ComplainType{Type_ID Type}',
  'NotifyConcern/GetNatureOfComplain':
    'NatureOfComplain{Nature_of_Complain_ID Nature_of_Complain Notify_EmailID}',

  // market/retailers
  'Retailer/SearchRetailer':
    'Retailer{Retailer_Id Retailer_Name Retailer_Mobile Territory_Name Region_Name State_Name}',
  'Retailer/GetRetailer': 'Retailer{Retailer_Id Retailer_Name Customer_Code}',
  'Retailer/GetRetailerDetail': `
    Retailer_Id VillageDetails{Village_Id Villlage_Name} MajorCropDetails{Crop_Id Crop_Name}
    CompitetorDetails{+Company_Id +Brand_Id +Brand_Name +Company_Name +Competitor_Id +dataIndex}
    Retailer_Name Retailer_Address Retailer_Mobile Retailer_TotalSales Territory_Code Customer_Code
    Discontinue_Status`,

  // market/stock
  'StockCheck/GetStockCheckData': 'Material_Name',
  'StockCheck/GetOldStock': 'Material_Name',
  'StockCheck/SearchNearSearch': 'productList{productName depotList{depotname stock}}',

  // marketing/activities
  'ActivityTracker/GetActivityList': 'ActivityList{ACTIVITY_ID ACTIVITY_NAME}',
  'ActivityTracker/FilterActivities': '+Activities{TRACKER_ID ACTIVITY_NAME}',

  // marketing/campaigns
  'Campaign/GetCampaignSummary': `
    MyPending{Request_Code +Territory_Name +Employee_Name +Status_Desc +Comment +CAMPAIGN_NAME +FROM_DATE
    +TODATE +EXPENSE_BUDGET} InProgress{Request_Code +Territory_Name +Employee_Name +Status_Desc +Comment
    +CAMPAIGN_NAME +FROM_DATE +TODATE +EXPENSE_BUDGET} Error{Request_Code +Territory_Name +Employee_Name
    +Status_Desc +Comment +CAMPAIGN_NAME +FROM_DATE +TODATE +EXPENSE_BUDGET}`,

  // marketing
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
    IdDetails{Region_Name State_Name} KharrifDetails{CropName AreaInACres VillageRollUp}
    RabiDetails{CropName AreaInACres VillageRollUp} KharifInfoSource KharifInfoSourceName`,

  // marketing/dashboard
  'MarketingDashboard/GetDashboard': `
    SummaryData{BrenvikPotential{Customer Villages Crops} CropArea{Khariff Rabi Total} Farmers{Total
    Advance Leader Progressive} MarketInformation{NewCompProducts NonBrenvikRetailers BrenvikRetailers}}
    YtdData{LiquidityTracker{NoOfCustomer Percentage TouchedBasedCustomer} AgriExtension{Demo Meeting
    F_Contact Events} Campaign{Percentage Plan Actual} FairEvents{Percentage Plan Actual} PestAttack{Total
    High Medium Low} NotifyConcernSummary{Product Total Branding Packing}}
    MtdData{LiquidityTracker{NoOfCustomer Percentage TouchedBasedCustomer} AgriExtension{Demo Meeting
    F_Contact Events} Campaign{Percentage Plan Actual} FairEvents{Percentage Plan Actual} PestAttack{Total
    High Medium Low} NotifyConcernSummary{Product Total Branding Packing}}`,
  'MarketingDashboard/GetAgriExtension': `
    YtdData{DEMONSTRATION{PLAN ACTUAL PERCENTAGE} DEMOFEEDBACK{PLAN ACTUAL PERCENTAGE} VILLAGEMEETING{PLAN
    ACTUAL PERCENTAGE} SPOTMEETING{PLAN ACTUAL PERCENTAGE} FARMERCONTACT{PLAN ACTUAL PERCENTAGE}}
    MtdData{DEMONSTRATION{PLAN ACTUAL PERCENTAGE} DEMOFEEDBACK{PLAN ACTUAL PERCENTAGE} VILLAGEMEETING{PLAN
    ACTUAL PERCENTAGE} SPOTMEETING{PLAN ACTUAL PERCENTAGE} FARMERCONTACT{PLAN ACTUAL PERCENTAGE}}`,
  'MarketingDashboard/GetCampaign':
    'YtdData{Others Demo Meeting F-Contact} MtdData{Others Demo Meeting F-Contact}',

  // marketing/demos
  'DemoTracker/SearchDemoTracker':
    'DemoTrackerAllSearchResult{+DEMO_ID DEMO_NAME TERRITORY_NAME REGION_NAME STATE_NAME}',
  'DemoTracker/GetDemoDetails': `
    DEMO_DATE DemoTrackerFarmerDetails{FARMER_NAME} DemoTrackerProductDetails{Product_Name} +DEMO_ID
    DEMO_NAME +TERRITORY_NAME +REGION_NAME +STATE_NAME ACTUAL_FOLLOWUP_DATE_EXISTS +DEMO_TIME
    +DEMO_OBSERVED_BY +DEMO_REMARKS +REMINDER_FOLLOWUP_DATE DEMO_PHOTO +ACTUAL_FOLLOWUP_DATE
    +FARMERS_PRESENT +FOLLOWUP_REMARKS FARMER_PHOTO AUDIO_CLIP`,

  // marketing/events
  'EventReport/SearchEventReport': 'Event_Name',

  // marketing/meetings
  'Meeting/SearchMeeting':
    'SearchMeeting{+Meeting_Id Meeting_Type Village_Name Territory_Name Region_Name State_Name}',

  // marketing/pests
  'PestAttackInfo/FilterPestAttackInfo': '+PestAttackInfo{PESTINFO_ID VILLAGE_NAME}',

  // marketing/plans
  'AgriExtension/SearchPlans': '+Plans{PLAN_ID BD_NAME}',
  'AgriExtension/GetActivityList': 'ActivityList{ACTIVITY_ID ACTIVITY_NAME}',
  'AgriExtension/GetPlanDetail':
    'BD_CODE AgriExtensionPlannerArray{ACTIVITY_ID ACTIVITY_NAME PLAN_UNITS} +PLAN_ID +BD_NAME',

  // orders/ibOrder
  'IBOrder/GetProductList': `
    PG_Code +Price Material_Code Material_Name DepotList{Depot_Name Depot_Stock} +Material_UOM +IsUOMInt
    +Approved_NRV Customer_LOB`,
  'IBOrder/GetMasters': '+Customer_Name +Available_CL +Payment_Terms +TermsShipment',
  'IBOrder/GetFreightDetails': '+Freight',
  'IBOrder/RequestSummary': `
    MyPending{Request_Code} InProgress{Request_Code} UnActioned{Request_Code} Actioned{Request_Code}
    completed_orders{Request_Code} PartiallyCompleted{Request_Code} Error_orders{Request_Code}
    rejected_orders{Request_Code}`,
  'IBOrder/GetOrderDetails_New': `${ibOrder}`,
  'IBOrder/SaveOrder': `${ibOrder}`,
  'IBOrder/IBSplitOrder': `${ibOrder}`,

  // orders/newOrder
  'NewOrder/GetProductList': `
    Material_Code Material_Name PG_Code PC_Code Price Current_Stock Transit_Stock InProgress Near_Expiry
    Virtual_Depot_Code Virtual_Depot_Stock Available_CL`,
  'NewOrder/GetShippingDetails':
    'ShippingDetails{+Shipping_Code +Address +City +PinCode +Depot_Code +Depot_Name}',
  'NewOrder/RequestSummary': `
    +MyPending{Request_Code} +Completed{Request_Code} +InProgress{Request_Code} +UnActioned{Request_Code}
    +Actioned{Request_Code} +Rejected{Request_Code}`,
  'NewOrder/GetOrderDetails': `
    REQUEST_CODE Customer_Code Requestor_Code Request_Date Scheme_Code Shipping_Code Cart{Request_Code
    Material_Code +Material_Name Qty Virtual_Depot_Qty Total_Order_Qty Delivery_Request_Date
    Requestor_Remarks IsOpportunity Virtual_Depot_Code Price Current_Stock Near_Expiry Transit_Stock
    Virtual_Depot_Stock +Overall_Status} TOVA_Remarks Total_Order_Price Available_CL +Overall_Status
    ${approvers}`,
  'NewOrder/ChangeDepot': `
    Depot_Code depotArr{Depot_Code IsVirtualDepot Products{Material_Code Material_Name Forecast Adhoc
    Last_Month_Pendency Supply_Requirement I_Stock Pendency_For_This_Month Dispatched_To_Depot_Till_Week
    Virtual_Depot_Stock Virtual_Depot_Sales Dispatch_Qty_This_Week Balance_Pendency}}`,
  'NewOrder/UpdateDepotAndHerarichy': `${approvers}`,

  // orders/salesOrder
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
  'SalesOrder/GetDepotData': 'Depot_Code Depot_Name',
  'SalesOrder/GetDepotWiseStock': 'Stock{materialCode currentStock}',
  'SalesOrder/GetEnforcer': `${notice}`,

  // pad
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

  // pad/performance
  'PAD/GetInitiativeListForHeatmap': 'Initiative_List{Initiative_Name}',
  'PAD/GetPadHeatMap': `${axes} +Cells{pct X_Axis_Id Y_Axis_Id} X_Axis Y_Axis`,
  'PAD/Get_PAD_DrillDown': `
    ListArr{X_Axis_Name Y_Axis_Name X_Axis_Id Y_Axis_Id Pad_Actual Pad_Target Brenvik_Mi Potential_Sales
    Sales Liq_Conversion Acrage Conversion Pad_Target_Pct Brenvik_Mi_Pct Sales_Pct Liquidity_Pct}`,
  'PAD/GetPADDrilldownFile': 'URL',

  // reports
  'SalesPerformance/GetPerformance': `
    +Forecast{Label Value} +AOPB{Label Value} +Actual_Sales{Label Value} +LFY_Actual_Sales{Label Value}
    +Actual_Collections{Label Value} +Target_Collections{Label Value} +LFY_Actual_Collections{Label Value}
    +Returns{Label Value} +Target_Returns{Label Value} +LFY_Returns{Label Value} Sales_Pct AOPB_Total
    Actual_Sales_Total Collections_Pct Target_Collections_Total Actual_Collections_Total Returns_Pct
    Returns_Total Gross_Sales_Total`,
  'ProductPerformance/GetPerformance': `
    +AOPB_Qty{Label Value} +Sales_Qty{Label Value} +AOPB_Value{Label Value} +Sales_Value{Label Value}
    +Forecast{Label Value} +AOPB{Label Value} +Actual_Sales{Label Value} +LFY_Actual_Sales{Label Value}`,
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

  // returns
  'SalesReturn/RequestSummary': `
    CategoryName +Count CategoryDetail{*{BlockDetail{+Request_Code +Customer_Code ToCustomerCode
    ToCustomerName}}}`,
  'SalesReturn/ViewPlannedInvoice': `+${invoices} +Customer_Code`,
  'SalesReturn/ViewRejectInvoice': `+${invoices} +Customer_Code`,
  'SalesReturn/InvoiceBatchDetail': `${returned}`,
  'SalesReturn/ViewApproval': `${returned}`,
  'SalesReturn/ViewSalesDetail': '+Trend{Month Quantity Value}',
  'SalesReturn/GetBatchData': `
    Batch_Qty Batch_Value GST Default_Freight BatchCondition{Name Return_Value Proposed_Penalty_Unit
    Policy_Penalty Proposed_Penalty Penalty_Value attachArray{Attachment Extension}}`,
  'SalesReturn/InvoiceList': `Customer_Code Customer_Name ${invoices}`,

  // filters
  'Filters/GetFilters': `
    Location{Z_Id Z_Title S_Id S_Title R_Id R_Title T_Id T_Title MT_Id MT_Title D_Id D_Title D_Vessa_Id}
    AllState{S_Id S_Title GST_S_Id}`,
  'Filters/GetProductCategory': 'ProductCategoryCollection{PC_Code PC_Name}',
  'Filters/GetProductGroup': 'ProductGroupCollection{PG_Code PG_Name}',
  'filters/GetProductByProductCategory': 'Products{Product_Code Product_Name}',
  'filters/GetProductMaterialByLOB_PG': 'PM{Material_Code Material_Name}',
  'Filters/GetMaterialNameByProductCode': 'PM{Material_Code Material_Name}',
}
