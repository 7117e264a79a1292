import { userLevel } from '@/core/user'
import { dividerMapping } from '@/core/valueScale'

/** The unit in which a user's reports are. */
export const ownScale = () => dividerMapping[userLevel() ?? 'Territory']
