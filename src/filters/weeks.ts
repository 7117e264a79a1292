/** Every month has the same four weeks. `days` names a week in requests; the last one runs to the month's end. */
export const WEEKS = [
  { title: 'Week 1', days: '1st - 7th', firstDay: 1 },
  { title: 'Week 2', days: '8th - 14th', firstDay: 8 },
  { title: 'Week 3', days: '15th - 21st', firstDay: 15 },
  { title: 'Week 4', days: '22nd - End', firstDay: 22 },
] as const
