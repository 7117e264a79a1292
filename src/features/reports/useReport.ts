import { useLoader } from '@/core/loader'

/** A report together with the request that it answers, so that captions and downloads go by what is on show. */
export function useReport<Request, Model>(read: (request: Request) => Promise<Model>) {
  const { data, state, isOfToday, load, clear } = useLoader(async (request: Request) => ({
    request,
    model: await read(request),
  }))
  let lastAsked: Request

  return {
    shown: data,
    state,
    isOfToday,
    clear,
    load: (request: Request) => load((lastAsked = request)),
    retry: () => load(lastAsked),
  }
}
