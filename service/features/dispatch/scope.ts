// What a request names, as far as the user may see it.
import { depotFor, fiscalMonths, matcher, territoriesOf, type Depot, type Material } from '../../company'
import { Refusal, type Asker } from '../../server/handler'

/** The depot at the plant, from which the trucks leave. Nothing is planned for it. */
export const PLANT_DEPOT = 'PM01'

export const lobsIn = ({ user }: Asker, LOB?: string) => user.lobs.filter(matcher(LOB))

/** The depots that supply the lines to the user's territories. Each list is codes or "NA". */
export function depotsIn(asker: Asker, scope: { LOB?: string; Zone?: string; Depot?: string }): Depot[] {
  const lobs = lobsIn(asker, scope.LOB)
  const isChosen = matcher(scope.Depot)
  const depots = territoriesOf(asker.company, asker.user, { Zone: scope.Zone }).flatMap((territory) =>
    lobs.map((lob) => depotFor(territory, lob)),
  )
  return [...new Set(depots)].filter(({ id }) => id !== PLANT_DEPOT && isChosen(id))
}

/** `products` may name products or single packs. An empty list is no restriction. */
export function packsIn(categories?: string, products?: string) {
  const inCategory = matcher(categories || 'NA')
  const isNamed = matcher(products || 'NA')
  return ({ code, product }: Material) =>
    inCategory(product.category.code) && (isNamed(product.code) || isNamed(code))
}

/** From one calendar month to another within the current financial year. */
export function monthsIn({ company }: Asker, { From, To }: { From?: string; To?: string }) {
  const isMonth = (text = '') => /^0?[1-9]$|^1[0-2]$/.test(text)
  if (!isMonth(From) || !isMonth(To)) throw new Refusal(400, 'The period is not valid.')
  return fiscalMonths(company, Number(From), Number(To))
}
