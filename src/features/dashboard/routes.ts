import { defineRoute } from '@/core/route'

const dashboard = () => import('./HomeDashboard.vue')
const drilldown = () => import('./DashboardDrilldown.vue')

export const Menu = defineRoute('Menu', '/', dashboard)
export const Dashboard = defineRoute('Dashboard', '/Dashboard', dashboard)
export const DashBoardDues = defineRoute('DashBoardDues', '/Dashboard/Dues', drilldown)
/** `tile` is a tile's name, such as "YTD-return". */
export const DashBoardDrilldown = defineRoute('DashBoardDrilldown', '/Dashboard/Drilldown/:tile', drilldown)
