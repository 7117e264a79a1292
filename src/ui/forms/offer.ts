import { computed } from 'vue'
import { goOn } from '@/core/failures'
import { useLoader } from '@/core/loader'
import { choicesToldApart, type Choice } from '../fields/choice'
import { PLEASE_SELECT, pleaseSelect, type Offered } from './description'

/**
 * Choices that are read from the service. A list that could not be read is asked for again when it is opened.
 * `factOf` tells apart those of one name, for want of it their key.
 */
export function useOffer<Args extends unknown[], Row>(
  read: (...args: Args) => Promise<readonly Row[]>,
  key: keyof Row,
  text: keyof Row,
  factOf?: (row: Row) => string | undefined,
) {
  const loader = useLoader(read)
  const rows = computed(() => loader.data.value ?? [])
  const choices = computed(() => choicesToldApart(rows.value, key, text, factOf))
  let asked: Args | undefined

  /** A failure has been told, and stops nobody. What was listed for other arguments is gone even then. */
  async function load(...args: Args) {
    if (JSON.stringify(args) !== JSON.stringify(asked)) loader.clear()
    asked = args
    await loader.load(...args).catch(goOn)
  }

  async function prepare() {
    if (asked && loader.state.value === 'failed' && !rows.value.length) await loader.load(...asked)
  }

  return {
    rows,
    choices,
    load,
    clear: loader.clear,
    has: (sought: string) => choices.value.some((choice) => choice.key === sought),
    /** To be spread into a field of the kind "choice". */
    field: (): Offered => ({ ...pleaseSelect(choices.value), prepare }),
    /** To be spread into a field of the kind "choices". */
    multiple: (): Offered => ({ choices: choices.value, invitation: PLEASE_SELECT, prepare }),
  }
}

/** A stored choice keeps its name while the list, which may have failed to load, doesn't hold it. */
export function withStored(offered: Offered, chosen: string | string[], stored: Choice[]): Offered {
  const isMissing = ({ key }: Choice) =>
    !!key && [chosen].flat().includes(key) && !offered.choices.some((choice) => choice.key === key)
  return { ...offered, choices: [...offered.choices, ...stored.filter(isMissing)] }
}
