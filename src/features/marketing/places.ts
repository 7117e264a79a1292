// Where a record belongs: territory, then village, then farmers.
import { sortBy } from '@/core/lists'
import { userData } from '@/core/user'
import { choicesOf } from '@/ui/fields/choice'
import { pleaseSelect, setValueAt, valueAt, type Field, type PathTo } from '@/ui/forms/description'
import { useOffer } from '@/ui/forms/offer'
import { findAllByVillageId } from './FarmerDao'
import { findAll as findVillages } from './VillageDao'

/** The user's marketing territory if he has just one, else the empty text. */
export function onlyTerritory() {
  const [first, second] = userData.value.MktTerritory
  return first && !second ? first.Id : ''
}

export const territoryField = <Form>(
  path: PathTo<Form, string>,
  onChange?: (form: Form) => unknown,
): Field<Form> => ({
  kind: 'choice',
  path,
  label: 'Territory',
  required: 'Please Select Territory',
  ...pleaseSelect(choicesOf(sortBy([...userData.value.MktTerritory], 'Title'), 'Id', 'Title')),
  empty: 'You have no marketing territory',
  onChange,
})

interface ChainPaths<Form> {
  territory: PathTo<Form, string>
  village: PathTo<Form, string>
  farmers?: PathTo<Form, string[]>
}

/** Each list follows the choice above it, and a changed choice takes those that hang on it along. */
export function useVillageChain<Form>(paths: ChainPaths<Form>) {
  const villages = useOffer((territory: string) => findVillages(territory), 'Village_Id', 'Villlage_Name')
  const farmers = useOffer(
    findAllByVillageId,
    'Farmer_Id',
    'Farmer_Name',
    ({ Farmer_Id }) => `No. ${Farmer_Id}`,
  )

  async function list(offer: typeof villages | typeof farmers, parent: unknown) {
    if (parent) await offer.load(String(parent))
    else offer.clear()
  }

  const listVillages = (form: Form) => list(villages, valueAt(form, paths.territory))
  const listFarmers = (form: Form) => list(farmers, paths.farmers && valueAt(form, paths.village))

  function followVillage(form: Form) {
    if (paths.farmers) setValueAt(form, paths.farmers, [])
    return listFarmers(form)
  }

  async function followTerritory(form: Form) {
    setValueAt(form, paths.village, '')
    await Promise.all([followVillage(form), listVillages(form)])
  }

  return {
    villages,
    farmers,

    /** At each arrival, with the form's own record: chooses a single territory, and lists what the record's choices offer. */
    async start(form: Form) {
      if (!valueAt(form, paths.territory)) setValueAt(form, paths.territory, onlyTerritory())
      await Promise.all([listVillages(form), listFarmers(form)])
    },

    /** `onChange` is for what else hangs on the territory. */
    territoryField: (onChange?: (form: Form) => unknown) =>
      territoryField<Form>(paths.territory, (form) => Promise.all([followTerritory(form), onChange?.(form)])),

    villageField: (): Field<Form> => ({
      kind: 'choice',
      path: paths.village,
      label: 'Village',
      required: 'Please Select Village',
      ...villages.field(),
      empty: 'Choose a territory that has villages',
      onChange: followVillage,
    }),

    farmersField: (label = 'Farmers'): Field<Form> => ({
      kind: 'choices',
      path: paths.farmers!,
      label,
      ...farmers.multiple(),
      empty: 'Choose a village that has farmers',
    }),
  }
}
