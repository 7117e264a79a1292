import { proxyRefs } from 'vue'
import { useLoader } from '@/core/loader'
import { onRouteMatched } from '@/core/navigation'
import type { Route } from '@/core/route'

export interface RecordState<Shown> {
  readonly data: Shown | undefined
  readonly state: 'idle' | 'loading' | 'loaded' | 'failed'
  reload(): Promise<Shown>
}

/** The state behind a `RecordPage`. It reads at every match of the route, and never shows the last visit's record. */
export function useRecord<Args, Shown>(
  route: Route<Args>,
  read: (args: Args) => Promise<Shown>,
): RecordState<Shown> {
  const { data, state, load, clear } = useLoader(read)
  let matched: Args

  onRouteMatched(route, (args) => {
    clear()
    return load((matched = args))
  })

  return proxyRefs({ data, state, reload: () => load(matched) })
}
