const MONTH_NAMES = 'Jan Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec'.split(' ')

export const getCurrentMonth = (today = new Date()) => MONTH_NAMES[today.getMonth()]!

/** As the device's rows hold it. */
export const monthYearOf = (month: string, year: string) => `${month} - ${year}`
