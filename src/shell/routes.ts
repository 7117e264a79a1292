import { defineRoute } from '@/core/route'

export const home = defineRoute('home', '/home', () => import('./HomeScreen.vue'))
export const Profile = defineRoute('Profile', '/Employee/Profile', () => import('./EmployeeProfile.vue'))
export const LocalSettings = defineRoute(
  'LocalSettings',
  '/LocalSettings',
  () => import('./LocalSettings.vue'),
)
