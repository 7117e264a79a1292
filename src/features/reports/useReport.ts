import { placeNote } from '@/core/handover'
import { useLoader } from '@/core/loader'

/** A report together with the request that it answers, so that captions and downloads go by what is on show. */
export function useReport<Request, Model>(read: (request: Request) => Promise<Model>) {
  const { data, state, isOfToday, load, clear } = useLoader(async (request: Request) => ({
    request,
    model: await read(request),
  }))
  const here = placeNote<Request>()
  let lastAsked: Request

  async function ask(request: Request) {
    lastAsked = request
    const answered = await load(request)
    here.set(request)
    return answered
  }

  return {
    shown: data,
    state,
    isOfToday,
    clear,
    load: ask,
    retry: () => ask(lastAsked),
    /** What it showed when the user left the place to which he has come back. */
    left: () => here.value,
    /** He finds it as he left it: it has shown nothing else since, and its figures are of today. */
    isAsLeft: () => !!here.value && here.value === data.value?.request && isOfToday(),
  }
}
