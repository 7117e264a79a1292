import { shallowRef, type ShallowRef } from 'vue'
import { Config } from '@/core/Config'
import { goOn } from '@/core/failures'
import { getSharedPref, setSharedPref } from '@/core/native'
import { openDialog } from '../dialogs/dialogs'
import ColorBarDialog from './ColorBarDialog.vue'
import type { Bands } from './colour'
import { parseThresholds, type Thresholds } from './sliders'

export type { Thresholds }

export interface ThresholdSettings {
  /** The shared preference that holds the user's own. Screens that name the same one share them. */
  key: string
  defaults: Thresholds
  hasReset: boolean
  bandsOf(thresholds: Thresholds): Bands
}

const inForce = new Map<string, ShallowRef<Thresholds>>()

export function useThresholds({ key, defaults, hasReset, bandsOf }: ThresholdSettings) {
  if (!inForce.has(key)) inForce.set(key, shallowRef(defaults))
  const thresholds = inForce.get(key)!

  return {
    thresholds: thresholds as Readonly<ShallowRef<Thresholds>>,

    /** For the screen's arrival. */
    async readThresholds() {
      if (!Config.isApp) return
      const stored = await getSharedPref(key).catch(goOn)
      thresholds.value = { ...defaults, ...parseThresholds(stored ?? '') }
    },

    async handleOpenColorBarDialog(percentagesOnShow: readonly number[]) {
      const chosen = await openDialog(ColorBarDialog, {
        thresholds: thresholds.value,
        percentagesOnShow,
        resetTo: hasReset ? defaults : undefined,
        bandsOf,
      })
      if (!chosen) return
      thresholds.value = chosen
      const { redbar, yellowbar } = chosen
      if (Config.isApp) await setSharedPref(key, JSON.stringify({ redbar, yellowbar }))
    },
  }
}
