import type { Choice } from '@/ui/fields/choice'

const names = new Map<string, string>()

/** Requests hold codes only, and whoever reads a screen wants names: those under which a code was chosen. */
export function noteNames(field: string, choices: readonly Choice[]) {
  for (const { key, text } of choices) names.set(`${field} ${key}`, text)
}

export const notedName = (field: string, key: string) => names.get(`${field} ${key}`)
