// The application as it is built for a plain browser, without the phone's side.
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import express from 'express'
import { build } from 'vite'
import { createCompany } from '../../service/company'
import { startService } from '../../service/testing/testService'
import { test as base } from './tova'

async function buildFor(outDir: string) {
  process.env.VITE_IS_APP = 'false'
  // Smaller files would take longer to make than they save.
  await build({ logLevel: 'error', build: { outDir, minify: false, cssMinify: false } })
  delete process.env.VITE_IS_APP
}

export const test = base.extend<object, { plainPages: string }>({
  plainPages: [
    // eslint-disable-next-line no-empty-pattern -- the test runner reads the pattern
    async ({}, use) => {
      const folder = await mkdtemp(join(tmpdir(), 'tova-'))
      await buildFor(folder)
      await use(folder)
      await rm(folder, { recursive: true })
    },
    { scope: 'worker', timeout: 120_000 },
  ],
  async service({ plainPages, companySize }, use) {
    const pages = express.static(plainPages)
    const service = await startService({ pages }, createCompany(new Date(), companySize))
    await use(service)
    await service.close()
  },
})
