import { isGstinOfState, noGstin } from '@/core/taxNumbers'
import { isGSTNumber, isPANNumber } from '@/core/validators'
import type { StateRow } from '@/filters/contract'
import { choicesOf, textChoices } from '@/ui/fields/choice'
import type { Section } from '@/ui/forms/description'
import type { DuplicateCheck } from '../contract'
import { isPinCode } from './formRules'
import type { Line } from './lines'

export interface CheckForm {
  duplicateCheck: DuplicateCheck
  gstinApplies: string
}

export const blankCheck = (): CheckForm => ({
  duplicateCheck: {
    Name: '',
    GstNo: '',
    PinCode: '',
    City: '',
    PanNo: '',
    isDuplicate: 0,
    State: [],
    GST_S_Id: '',
    isContinue: false,
    continueCheck: false,
  },
  gstinApplies: '',
})

const NO_STATE = 'Please Select Value'

export function stateChoicesOf(states: StateRow[]): DuplicateCheck['State'] {
  const choices = states.map(({ S_Title, GST_S_Id }) => ({
    S_Title,
    GST_S_Id,
    DS_Title: `${S_Title} (${GST_S_Id})`,
  }))
  if (choices[0]?.GST_S_Id === '') return choices
  return [{ S_Title: NO_STATE, GST_S_Id: '', DS_Title: NO_STATE }, ...choices]
}

/** Name, PAN and GSTIN are required, since an empty value would match every customer whose column is empty. */
export const checkSections = (line: Line, form: CheckForm): Section<CheckForm>[] => [
  {
    title: 'Is the firm a customer already?',
    fields: [
      {
        kind: 'text',
        path: 'duplicateCheck.Name',
        id: 'inputName',
        label: 'Firm Name',
        keyboard: 'words',
        required: 'Please enter Firm Name.',
      },
      {
        kind: 'choice',
        path: 'duplicateCheck.GST_S_Id',
        label: 'State',
        // A GSTIN begins with its state's code.
        required: form.duplicateCheck.GstNo !== noGstin && 'Please Select State',
        choices: choicesOf(form.duplicateCheck.State, 'GST_S_Id', 'DS_Title'),
        invitation: NO_STATE,
      },
      { kind: 'text', path: 'duplicateCheck.City', label: 'City', keyboard: 'words' },
      {
        kind: 'number',
        path: 'duplicateCheck.PinCode',
        label: 'PIN Code',
        keyboard: 'digits',
        number: line.numbers.check,
        rules: [isPinCode('Please enter a valid PIN Code.')],
      },
      {
        kind: 'text',
        path: 'duplicateCheck.PanNo',
        label: 'PAN',
        keyboard: 'code',
        required: 'Please Enter Valid PAN number!',
        rules: [isPANNumber('A PAN is five letters, four digits and a letter.')],
      },
      {
        kind: 'choice',
        path: 'gstinApplies',
        id: 'Applicableid',
        label: 'GSTIN Applicable',
        choices: textChoices(['Yes', 'No']),
        invitation: 'Please Select..',
        onChange: ({ duplicateCheck, gstinApplies }) =>
          (duplicateCheck.GstNo = gstinApplies === 'No' ? noGstin : ''),
      },
      {
        kind: 'text',
        path: 'duplicateCheck.GstNo',
        id: 'inputGstNum',
        label: 'GSTIN',
        keyboard: 'code',
        disabled: form.gstinApplies === 'No',
        required: 'Please enter the GSTIN, or choose No under GSTIN Applicable.',
        rules: [
          isGSTNumber('Please enter valid GSTIN number!', ({ duplicateCheck: { PanNo, GST_S_Id } }) => ({
            pan: PanNo,
            stateGstCode: GST_S_Id || undefined,
          })),
        ],
      },
    ],
    checks: [
      {
        path: 'duplicateCheck.Name',
        problem: ({ duplicateCheck }) => line.nameProblem?.(duplicateCheck.Name),
      },
      {
        path: 'duplicateCheck.GstNo',
        problem: ({ duplicateCheck: { GstNo, GST_S_Id } }) =>
          GstNo === noGstin || isGstinOfState(GstNo, GST_S_Id)
            ? undefined
            : 'First two digit should be match with state code.',
      },
    ],
  },
]
