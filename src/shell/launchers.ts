import { mdiAccountCircleOutline, mdiCellphoneCog } from '@quasar/extras/mdi-v7'
import { opening, type Group } from './entries'
import { Profile } from './routes'

/** The home screen, by subject: the start screens that the side menu leaves out, and the daily ones. */
export const launchers: Group[] = [
  {
    caption: 'My Device',
    icon: mdiCellphoneCog,
    entries: [{ caption: 'My Profile', icon: mdiAccountCircleOutline, ...opening(Profile) }],
  },
]
