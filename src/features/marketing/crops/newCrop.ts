import { ref } from 'vue'
import { Draft } from '@/core/service'
import { isOnlyAlphabetswithspace, isOnlyAlphaNumericWithSpace } from '@/core/validators'
import type { Section } from '@/ui/forms/description'
import { useForm } from '@/ui/forms/useForm'
import type { NewCrop } from '../contract'
import { addCrop } from '../CropDao'

const ODD_INFO = 'Enter Only Alphabets for the Crop Info field'

const blank = (): NewCrop => ({ CropName: '', CropInfo: '' })

const describe = (): Section<NewCrop, never>[] => [
  {
    fields: [
      {
        kind: 'text',
        keyboard: 'words',
        path: 'CropName',
        label: 'Crop Name',
        required: 'Enter Crop Name',
        rules: [isOnlyAlphabetswithspace('Enter Only Alphabets for the Crop Name field')],
      },
      {
        kind: 'text',
        keyboard: 'sentences',
        path: 'CropInfo',
        label: 'Crop Info',
        hint: 'Must be filled, with letters and digits only',
        required: ODD_INFO,
        rules: [isOnlyAlphaNumericWithSpace(ODD_INFO)],
      },
    ],
  },
]

/** The add-crop form, for its dialog or its page. It is empty again once the crop exists, whoever has added it. */
export function useNewCrop() {
  const form = useForm(ref(blank()), describe)
  const draft = new Draft()
  let sentName = ''

  /** Resolves with whether a crop was created. */
  async function saveCrops() {
    if (!(await form.doValidations())) return false
    const { CropName } = form.record.value
    // Another name is another crop, which the unanswered sending of the last one must not hold up.
    if (CropName !== sentName) draft.reset()
    sentName = CropName
    const isCreated = await addCrop(form.record.value, draft)
    draft.reset()
    form.reset(blank())
    return isCreated
  }

  return { form, saveCrops }
}
