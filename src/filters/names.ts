import type { Choice } from '@/ui/fields/choice'

const names = new Map<string, Map<string, string>>()

/** Requests hold codes only, and whoever reads a screen wants names: those under which a code was chosen. */
export function noteNames(field: string, choices: readonly Choice[]) {
  const noted = names.get(field) ?? new Map<string, string>()
  names.set(field, noted)
  for (const { key, text } of choices) noted.set(key, text)
}

export const notedName = (field: string, key: string) => names.get(field)?.get(key)

export const notedKeys = (field: string) => [...(names.get(field)?.keys() ?? [])]
