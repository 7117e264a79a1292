// Real names hold commas, dots and brackets, aren't all in Latin letters, and two firms may share one. So that every screen
// meets such names, these take the place of invented ones. All else stays as it is drawn.

/** By the record's code or, where it has none yet, by the invented name. */
const untidyNames: Record<string, string | undefined> = {
  'Field Day': 'Field Day, Model Farm',
  Paddy: 'Paddy, Transplanted',
  '3025': '2,4-D Amine 58 SL',
  '100001': 'श्री उन्नती कृषी केंद्र',
  '100004': 'M/s Patil & Sons (Regd.), Nashik',
  // As 100006 is called, in the same line of business.
  '100031': 'Shakti Krishi Kendra',
}

export const realName = (key: string, invented = key): string => untidyNames[key] ?? invented
