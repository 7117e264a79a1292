// A farmer buys from a retailer, and through him from his distributor, or from a distributor directly.
import { goOn } from '@/core/failures'
import { ArrayToCommaSep } from '@/core/lists'
import { findLocations } from '@/filters/FilterDao'
import { choicesOf } from '@/ui/fields/choice'
import type { Field } from '@/ui/forms/description'
import { useOffer, withStored } from '@/ui/forms/offer'
import { findAll as findCustomers } from '../../customers/CustomerDao'
import { GetRetailer } from '../../market/RetailerDao'
import type { FarmerDetail } from '../contract'
import type { Farmer } from './entries'

/**
 * Customers are not looked up by marketing territory, so its sales territories are found first and
 * their ids joined. The other levels go as 'NA'.
 */
async function findDistributors(marketingTerritory: string) {
  const territories = await findLocations('Territory', 'MktTerritory', [marketingTerritory])
  const Territory = ArrayToCommaSep(territories, 'T_Id', 'NA')
  return findCustomers({ LOB: 'NA', Zone: 'NA', State: 'NA', Region: 'NA', Territory })
}

/**
 * Writes into the farmer itself, and only if a state was found; otherwise the earlier name stays.
 */
async function nameState(farmer: Farmer) {
  const [state] = await findLocations('State', 'MktTerritory', [farmer.Territory_Code])
  if (state) farmer.state = state.S_Title
}

/** What hangs on a farmer's territory, beside his village. */
export function useChannel() {
  // Both offers live as long as this call's result, and `list`, `followTerritory` and `fields`
  // work on the same two.
  const retailers = useOffer(GetRetailer, 'Retailer_Id', 'Retailer_Name')
  const distributors = useOffer(findDistributors, 'Customer_Code', 'Customer_Name')

  async function list(farmer: Farmer) {
    const territory = farmer.Territory_Code
    // Without a territory nothing is requested, and both offers are emptied so that no shops of an
    // earlier one remain.
    if (!territory) return [retailers, distributors].forEach((offer) => offer.clear())
    // The three requests run side by side. Only the state's name has a catch of its own, so a
    // failed shop list rejects the whole, while a failed name goes to `goOn`.
    await Promise.all([
      retailers.load(territory),
      distributors.load(territory),
      nameState(farmer).catch(goOn),
    ])
  }

  /** Neighbouring territories share their shops, so a choice stays if it is still offered. */
  async function followTerritory(farmer: Farmer) {
    // Has to happen here, as `list` returns before it would touch the state.
    if (!farmer.Territory_Code) farmer.state = ''
    try {
      await list(farmer)
    } finally {
      // Runs even if loading failed, and the failure then still reaches the caller. The retailer
      // is judged first, because a distributor beside him is his and needn't be looked for. With
      // neither chosen, both stay empty whatever the answer.
      const isOffered = farmer.Retailer_Id
        ? retailers.has(farmer.Retailer_Id)
        : distributors.has(farmer.Customer_Id)
      // Both go together, so a retailer's distributor doesn't outlive the retailer.
      if (!isOffered) farmer.Retailer_Id = farmer.Customer_Id = ''
    }
  }

  // Replaces the distributor whenever the retailer changes. If no row matches, the distributor is
  // emptied, which also makes his field free to choose again once no retailer is set.
  function takeRetailersDistributor(farmer: Farmer) {
    const retailer = retailers.rows.value.find(
      ({ Retailer_Id }) => String(Retailer_Id) === farmer.Retailer_Id,
    )
    // A code of 0 stands for no distributor: 0 becomes '0' and then '', while 512 becomes '512'.
    const code = String(retailer?.Customer_Code ?? '')
    farmer.Customer_Id = code === '0' ? '' : code
  }

  /** His stored shop may have moved to another territory since, and is then in no list. */
  const fields = ({ Retailer_Id, Customer_Id }: Farmer, stored?: FarmerDetail): Field<Farmer>[] => [
    {
      kind: 'choice',
      path: 'Retailer_Id',
      id: 'Retailer_Id',
      label: 'Retailer',
      ...withStored(
        retailers.field(),
        Retailer_Id,
        choicesOf(stored ? [stored] : [], 'Retailer_Id', 'Retailer_Name'),
      ),
      empty: 'Choose a territory that has retailers',
      disabled: !Retailer_Id && !!Customer_Id,
      onChange: takeRetailersDistributor,
    },
    {
      kind: 'choice',
      path: 'Customer_Id',
      id: 'Customer_Id',
      label: 'Distributor',
      ...withStored(
        distributors.field(),
        Customer_Id,
        choicesOf(stored ? [stored] : [], 'Customer_Id', 'Customer_Name'),
      ),
      empty: 'Choose a territory that has distributors',
      disabled: !!Retailer_Id,
      ...(Retailer_Id && { placeholder: 'None', hint: 'That of the retailer' }),
    },
  ]

  return { list, followTerritory, fields }
}
