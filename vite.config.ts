import { readFileSync, readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { quasar, transformAssetUrls } from '@quasar/vite-plugin'
import vue from '@vitejs/plugin-vue'
import { VitePWA } from 'vite-plugin-pwa'
import { loadEnv, normalizePath } from 'vite'
import { defineConfig } from 'vitest/config'
import { chunkNames } from './scripts/chunks.js'

const here = (path: string) => normalizePath(fileURLToPath(new URL(path, import.meta.url)))
const { version } = JSON.parse(readFileSync(here('package.json'), 'utf8'))

const pages = readdirSync(here('.')).filter((file) => file.endsWith('.html'))
const lightPages = pages.filter((page) => page !== 'app.html').map(here)
/** The host page, what it fetches once its screen stands, and the screen on which everybody's first sign-in ends. */
const firstLoaded = {
  app: here('app.html'),
  routeChecks: here('src/shell/routeChecks.ts'),
  firstScreen: here('src/features/sync/SyncCustomerList.vue'),
}

export default defineConfig(({ mode }) => ({
  base: './',
  resolve: { alias: { '@': here('src') } },
  define: { 'import.meta.env.VITE_VERSION': JSON.stringify(version) },
  plugins: [
    vue({ template: { transformAssetUrls }, features: { optionsAPI: false } }),
    quasar({ autoImportComponentCase: 'pascal' }),
    VitePWA({
      disable: loadEnv(mode, here('.')).VITE_IS_APP === 'false',
      injectRegister: false,
      manifest: {
        name: 'Tova',
        short_name: 'Tova',
        description: 'Customers, orders and approvals in the field',
        start_url: './',
        display: 'standalone',
        theme_color: '#0c3f4c',
        background_color: '#f2f5f5',
        icons: [192, 512].map((size) => ({
          src: `icon-${size}.png`,
          sizes: `${size}x${size}`,
          type: 'image/png',
          purpose: 'any maskable',
        })),
      },
      strategies: 'injectManifest',
      srcDir: 'src/device',
      filename: 'sw.ts',
      injectManifest: {
        globPatterns: ['**/*.{html,js,css,svg,png,PNG,wasm}'],
        // Its build has nothing to say that ours doesn't.
        buildPlugins: { vite: [{ name: 'quiet', config: () => ({ logLevel: 'error' }) }] },
      },
    }),
  ],
  worker: { format: 'es' },
  optimizeDeps: { exclude: ['@sqlite.org/sqlite-wasm'] },
  build: {
    rolldownOptions: {
      input: pages,
      output: {
        codeSplitting: {
          groups: [{ name: chunkNames(lightPages, firstLoaded) }],
          includeDependenciesRecursively: false,
        },
      },
      // The icons are one module; without this the host page would carry those of every screen.
      optimization: { inlineConst: { mode: 'all' } },
      checks: { bundlerTimings: false },
      // The start screen is part of the host page on purpose, although its route asks for it like any other.
      onLog: (level, log, print) =>
        void (log.message.includes('HomeDashboard.vue is dynamically') || print(level, log)),
    },
    chunkSizeWarningLimit: 700,
  },
  test: { include: ['{src,service,scripts}/**/*.test.{ts,js}'], testTimeout: 120_000, hookTimeout: 120_000 },
}))
