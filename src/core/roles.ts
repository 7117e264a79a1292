export type Level = 'All' | 'Zone' | 'State' | 'Region' | 'Territory' | 'Depot'

const ROLES_BY_LEVEL: [Level, string[]][] = [
  ['Territory', ['TI', 'TI_IBEX', 'BD']],
  ['Region', ['RSM', 'RSM_IBEX']],
  ['Zone', ['ZM', 'ZM_IBEX']],
  ['Depot', ['SOC']],
  ['All', ['DS', 'DS_IBEX', 'VP', 'Sales_Display', 'CVT', 'CVT_RS', 'CFO', 'CIO', 'MD', 'Support']],
  ['All', ['IT_NC', 'IT_CL', 'IT_UBLC', 'IT_NO', 'VP Legal', 'VP Accounts', 'VP Finance']],
]

/** A role that isn't listed has no level. */
export const roleMapping: Readonly<Record<string, Level | undefined>> = Object.fromEntries(
  ROLES_BY_LEVEL.flatMap(([level, roles]) => roles.map((role) => [role, level])),
)

export const DOMESTIC_LOBS = ['01', '02', '05']
export const IB_LOBS = ['03', '04']

export const isSupport = ({ Role }: { Role: string }) => Role === 'Support'

const IBEX = /_IBEX$/

/** For the eye only: what travels or is stored stays the code. */
export const roleName = (role: string | null | undefined) =>
  (role ?? '').replace(IBEX, '').replaceAll('_', ' ')

/** Where both lines' roles stand side by side. */
export const roleChoiceName = (role: string) =>
  IBEX.test(role) ? `${roleName(role)} (IB/EX)` : roleName(role)

/** For a text of the service that may name a role: "Pending with RSM_IBEX". */
export const withRoleNames = (text: string | null | undefined) =>
  (text ?? '').replace(/\w+_\w+/g, (word) =>
    Object.hasOwn(roleMapping, word) || IBEX.test(word) || word === 'SCM_MFG' ? roleName(word) : word,
  )
