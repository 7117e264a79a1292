import { ArrayToCommaSep, keysIn } from '@/core/lists'

export const ALL = 'ALL'

/** The initiative menu for the names that the filter has chosen, "NA" where it chose none. */
export function initiativeMenu(names: readonly string[], chosen: string) {
  const everyName = ArrayToCommaSep(names, '', 'NA')
  const offered = chosen === 'NA' ? names : keysIn(chosen, names)
  const caption = chosen === 'NA' || offered.length > 1 ? ALL : chosen
  return {
    caption,
    // Where the list has no way back to all of them, it gets one.
    choices: [...new Set([...(names.includes(ALL) ? [] : [ALL]), ...names, caption])].map((name) => ({
      key: name,
      text: name,
      isHidden: name !== ALL && !(names.includes(name) && offered.includes(name)),
    })),
    members: { Initiative: caption === ALL ? everyName : caption, Initiative_Names: everyName },
  }
}
