import 'quasar/dist/quasar.css'
import '@/ui/theme.css'
import '@/ui/controls.css'
import { Quasar } from 'quasar'
import { createApp, watch } from 'vue'
import { Config } from '@/core/Config'
import { startConnectionMonitor } from '@/core/connection'
import { warnAtLeaving } from '@/core/entries'
import { catchUncaught, messageOf, outliveScreen, reportUncaught } from '@/core/failures'
import { installPresenter, nextPaint } from '@/core/feedback'
import { Log } from '@/core/log'
import { createNavigation, currentMatch } from '@/core/navigation'
import { StartNotification } from '@/features/notifications/NotificationDao'
import { giveUpStart, openSignInPage, readStoredUser, renewSessionsBy } from '@/core/session'
import { readUnsent } from '@/core/unsent'
import { userData } from '@/core/user'
import { openDatabase } from '@/device/database/client'
import { installApplication } from '@/device/installation'
// The start screen comes with the page: fetched on demand, its twenty small files would hold up every start.
// eslint-disable-next-line tova/import-direction -- nothing of it is used here
import '@/features/dashboard/HomeDashboard.vue'
import { openDialog } from '@/ui/dialogs/dialogs'
import { createPresenter } from '@/ui/dialogs/presenter'
import { selectTypedOver } from '@/ui/fields/typedOver'
import { iconSet } from '@/ui/iconSet'
import { scrollByKeys } from '@/ui/page/scrollKeys'
import { guardAgainstSlips } from '@/ui/page/slipGuard'
import AppShell from './AppShell.vue'
import { routeTable } from './routeTable'
import SignInAgain from './SignInAgain.vue'

/** Without a signal they come with the next screen that has one. */
const loadRouteChecks = () =>
  import('./routeChecks')
    .then(({ startRouteChecks }) => startRouteChecks())
    .catch((error: unknown) => {
      Log.d(error)
      watch(currentMatch, loadRouteChecks, { once: true })
    })

async function start() {
  // The application is put together while the device looks for the user.
  const storedUser = readStoredUser()
  const app = createApp(AppShell)
  app.config.errorHandler = reportUncaught
  app.use(Quasar, { iconSet })
  const router = createNavigation(routeTable)

  const user = await storedUser
  if (!user) return openSignInPage()
  userData.value = user

  if (Config.isApp) {
    // Not waited for: the first screen shows while SQLite loads.
    openDatabase().catch((error: unknown) => giveUpStart(messageOf(error)))
    void installApplication()
  }
  renewSessionsBy(() => openDialog(SignInAgain, {}).catch(outliveScreen))
  warnAtLeaving()
  app.use(router).mount('#content')

  // What the first screen can do without waits until it stands.
  await Promise.allSettled([router.isReady()])
  await nextPaint()
  void loadRouteChecks()
  if (Config.isApp) void readUnsent()
  StartNotification()
  startConnectionMonitor()
  // Without a signal every way leads over it. The first screen's figures have the line until then.
  setTimeout(() => import('./HomeScreen.vue').catch(Log.d), 3000)
}

guardAgainstSlips()
scrollByKeys()
selectTypedOver()
installPresenter(createPresenter())
catchUncaught()
void start()
