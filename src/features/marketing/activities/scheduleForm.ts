import { userData } from '@/core/user'
import { choicesOf, textChoices } from '@/ui/fields/choice'
import { PLEASE_SELECT, pleaseSelect, type Offered, type Section } from '@/ui/forms/description'
import type { Schedule } from './contract'
import { endsBeforeItStarts } from './schedule'
import { shortText } from '@/ui/forms/fields'

const EVENT_TYPES = [
  { key: '1', text: 'Field Activity' },
  { key: '2', text: 'Training' },
  { key: '3', text: 'Review' },
]
const ALL_DAY = [
  { key: '1', text: 'Yes' },
  { key: '0', text: 'No' },
]
const REPEATS = textChoices(['Daily', 'Weekly', 'Monthly'])
const REMINDERS = textChoices(['1 hour before', '1 day before', '1 week before'])

export const describeSchedule = (kinds: Offered, participants: Offered): Section<Schedule, never>[] => [
  {
    title: 'Activity',
    fields: [
      shortText('title', 'Title', 'Please Enter Title'),
      { kind: 'choice', path: 'ActivityId', label: 'Activity', required: 'Please Select Activity', ...kinds },
      { kind: 'choice', path: 'EventTypeId', label: 'Event Type', choices: EVENT_TYPES },
      {
        kind: 'choices',
        path: 'Location',
        label: 'Locations',
        required: 'Please Select Location',
        choices: choicesOf(userData.value.Territory, 'Id', 'Title'),
        invitation: PLEASE_SELECT,
      },
    ],
  },
  {
    title: 'When',
    fields: [
      { kind: 'date', path: 'FromDate', label: 'From Date', required: 'Please Select From Date' },
      { kind: 'time', path: 'FromTime', label: 'From Time', required: 'Please Select From Time' },
      { kind: 'date', path: 'ToDate', label: 'To Date', required: 'Please Select To Date' },
      { kind: 'time', path: 'ToTime', label: 'To Time', required: 'Please Select To Time' },
      { kind: 'choice', path: 'Allday', label: 'All Day', ...pleaseSelect(ALL_DAY) },
      { kind: 'choice', path: 'Repeat', label: 'Repeat', ...pleaseSelect(REPEATS) },
      { kind: 'choice', path: 'Reminder', label: 'Reminder', ...pleaseSelect(REMINDERS) },
    ],
    checks: [
      {
        path: 'ToDate',
        problem: (schedule) =>
          endsBeforeItStarts(schedule) ? 'The activity cannot end before it starts' : undefined,
      },
    ],
  },
  {
    title: 'Participants',
    fields: [
      { kind: 'choices', path: 'Blocked_Particpants', label: 'Block the Time of', ...participants },
      { kind: 'choices', path: 'Notify_Particpants', label: 'Notify', ...participants },
    ],
  },
]
