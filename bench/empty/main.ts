// The host page's libraries and one button: what the application's start is measured against.
import 'quasar/dist/quasar.css'
import { QBtn, Quasar } from 'quasar'
import { createApp, h } from 'vue'
import { createRouter, createWebHashHistory, RouterView } from 'vue-router'

const routes = [{ path: '/', component: { render: () => h(QBtn, { label: 'Empty' }) } }]

createApp(RouterView)
  .use(Quasar)
  .use(createRouter({ history: createWebHashHistory(), routes }))
  .mount('#content')
